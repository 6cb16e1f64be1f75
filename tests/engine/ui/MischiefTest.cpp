// Random input on pages whose callbacks do random things to random nodes, their own widget included. Nothing may be
// followed that is gone, and nothing may stay behind. The sanitizers see what this test cannot.
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"
#include "tests/engine/Harness.h"

// Act is both the mischief and the callback that Arm hangs on widgets, so one input can set off a
// chain of acts, some in the middle of another's work. PlayAtRandom starts the chains and left
// ends them.
class MischiefTest : public PageTest {
protected:
    // A node is listed once for each of its components, so those with more are picked more often.
    // With nothing left a new root is made, because callers need a valid reference.
    Node& Pick() {
        std::vector<Node*> all;
        for (Node* root : Scenes::GetRoots())
            for (Component* component : root->GetAllBelow<Component>()) all.push_back(&component->GetNode());
        return all.empty() ? *Node::Create("Root") : *all[std::size_t(Random::Range(0, int(all.size())))];
    }

    void Act() {
        // This bounds the recursion, as an act may fire callbacks that act again. With left at 5,
        // five acts run and the sixth returns here.
        if (--left < 0) return;
        Node &node = Pick(), &other = Pick();
        const bool coin = Random::Range(0, 2);
        switch (Random::Range(0, 14)) {
            case 0:
                return node.Destroy();
            case 1:
                return node.Show(false);
            case 2:
                return node.Show(true);
            case 3:
                // A node moved below itself or its own descendants would close the tree into a
                // loop.
                if (&node != &other && !other.IsBelow(node)) node.SetParent(&other, coin);
                return;
            case 4:
                // The limit keeps copies of copies from growing without end. Each copy is armed,
                // so its widgets make mischief too.
                if (node.GetAllBelow<Component>().size() < 30) Arm(*node.Copy(&other));
                return;
            case 5:
                return node.GetComponents().back()->Destroy();
            case 6:
                return node.GetComponents().front()->SetEnabled(coin);
            case 7:
                // This act runs in a later frame and is paid from that frame's budget.
                return node.GetComponents().front()->After(0.05, [this] { Act(); });
            case 8:
                return Pointers::SetEnabled(coin);
            case 9:
                return Pointers::Select(&node);
            case 10:
                return Layout::Update();
            case 11:
                return node.SetSiblingIndex(Random::Range(0, 5));
            case 12:
                Tween::Scale(node, Vec3(Random::Range(0.5f, 1.5f)), 0.1).Then([this] { Act(); });
                return;
            // Range leaves out its upper end, as the indexing in Pick relies on, so only 13 comes
            // here.
            default:
                if (!node.GetRect()) return;
                node.GetOrAdd<Canvas>()->ownSorting = coin;
                node.GetOrAdd<CanvasGroup>()->alpha = 0.5f;
        }
    }

    void Arm(Node& root) {
        for (auto* button : root.GetAllBelow<Button>()) button->onClick.Add([this] { Act(); });
        for (auto* toggle : root.GetAllBelow<Toggle>()) toggle->onValueChanged.Add([this](bool) { Act(); });
        for (auto* slider : root.GetAllBelow<Slider>()) slider->onValueChanged.Add([this](float) { Act(); });
        for (auto* list : root.GetAllBelow<ScrollView>()) list->onScrolled.Add([this](Vec2) { Act(); });
        for (auto* field : root.GetAllBelow<InputField>()) field->onEndEdit.Add([this](std::string) { Act(); });
    }

    // Sends zero to three pointer events, and a typed letter in about one frame of eight. The
    // fingers keep no order, so one may be released that never pressed.
    void PlayAtRandom() {
        for (int events = Random::Range(0, 4); events > 0; --events)
            Window::Push({.kind = InputEvent::Kind(Random::Range(0, 4)),
                          .position = {Random::Range(0.f, 750.f), Random::Range(0.f, 1334.f)},
                          .finger = Random::Range(0, 3),
                          .isTouch = Random::Range(0, 2) == 0,
                          .scroll = {0, 1}});
        if (Random::Range(0, 8) == 0) Window::Push({.kind = InputEvent::Kind::Text, .text = "x"});
    }

    int left = 0;  // of what one frame may do
    // Counted when the fixture is made, so exceptions logged by earlier tests are not blamed on
    // this one.
    const int exceptions = Log::Count(LogKind::Exception);
};

TEST_F(MischiefTest, NothingThatIsGoneIsFollowed) {
    const auto source = Template::Read(R"(<Node fill="0"><Canvas/><ToggleGroup/>
        <Button size="200 80" at="0 100" color="#ffffff"><Text fill="0" text="text"/></Button>
        <Toggle size="100 100" at="0 200" group="." mark="Mark"><Image name="Mark" size="20 20"/></Toggle>
        <Toggle size="100 100" at="100 200" group="."/>
        <Slider size="220 40" at="0 -100" handle="Knob"><Image name="Knob" size="20 40"/></Slider>
        <InputField size="200 60" at="0 300" label="Label"><Text name="Label" fill="0"/></InputField>
        <ScrollView size="300 300" at="0 -300" content="Content"><Node name="Content" anchor="top wide">
            <VerticalGroup gap="0 5" sizesWidth="1"/><SizeFitter/><Button size="200 80"/>
            <Node size="200 10"><HorizontalGroup/><SizeFitter width="1"/><Button size="50 50"/><Toggle size="50 50"/></Node>
            <ScrollView size="300 100" content="Row" horizontal="1" vertical="0"><Node name="Row" anchor="left tall" size="900 0"/></ScrollView>
        </Node></ScrollView></Node>)",
                                       "page");
    for (int round = 0; round < 100; ++round) {
        // The round is its own seed, and the assertions print it, so a failing round can start
        // from the same numbers again.
        Random::Seed(std::uint64_t(round));
        // An act of the round before may have switched the pointers off.
        Pointers::SetEnabled(true);
        for (int i = 0; i < 200; ++i) {
            // Acts destroy whole pages, so new ones are made to keep something to play on.
            if (Scenes::GetRoots().size() < 2) Arm(*source->Make());
            left = 5;
            PlayAtRandom();
            RunFrame();
        }
        // Callbacks that fire during the teardown now return at once, so they cannot copy a node
        // or make a new root before the roots are counted.
        left = 0;
        for (Node* root : Scenes::GetRoots()) root->Destroy();
        RunFrame();
        ASSERT_TRUE(Scenes::GetRoots().empty()) << round;
        ASSERT_EQ(Log::Count(LogKind::Exception), exceptions) << round;
    }
    Pointers::SetEnabled(true);
    // Random input may have left any of the three fingers down, which later tests would inherit.
    for (int finger = 0; finger < 3; ++finger) Window::Push({.kind = InputEvent::Kind::Release, .finger = finger});
    RunFrame();
}
