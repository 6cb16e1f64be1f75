/*
 * Checks trees made from XML text: reading, making, copying, and their use as scenes. Lamp
 * describes fields of several kinds, among them references to nodes and to other lamps, and leaves
 * some members undescribed, so that the tests can tell what the engine fills in from what the
 * component must do itself. Template::Read gives a source from which Make builds any number of
 * trees, and mistakes are logged with file and line while the rest is still built. Scenes go
 * through a loader that turns a name into such a source.
 */
#include "engine/scene/Template.h"

#include "engine/scene/Describe.h"
#include "tests/engine/Harness.h"

namespace {
enum class Side { Left, Right };
DESCRIBED_ENUM(Side, {{"Left", 0}, {"Right", 1}});

class Lamp : public Component {
public:
    // The names are the attributes of the XML. Members that are not listed here are filled neither
    // from text nor by a copy, unless the class sees to it.
    static void Describe(Class<Lamp>& c) {
        c.base<Component>()
            .field("Power", &Lamp::power)
            .field("Side", &Lamp::side)
            .field("Tint", &Lamp::tint)
            .field("Socket", &Lamp::socket)
            .field("Next", &Lamp::next)
            .field("All", &Lamp::all);
    }
    double power = 1;
    Side side = Side::Left;
    Color tint;
    Ref<Node> socket;
    Ref<Lamp> next;
    std::vector<Ref<Lamp>> all;
    int notDescribed = 0;
    Ref<Node> bound;
    std::string order;

    void FindParts() override {
        // Found through the tree and not described, so a copy looks it up again and gets its own
        // cable.
        bound = GetNode().Find("Cable");
        order += "bind ";
    }
    void Created() override { order += "created "; }
    // Takes over what the described fields leave out. The cast relies on the original being a Lamp
    // too.
    void CopyFrom(const Component& original, const CopyMap&) override {
        notDescribed = static_cast<const Lamp&>(original).notDescribed;
    }
};
DESCRIBED(Lamp);

class TemplateTest : public EngineTest {};
// Paths start at the lamp's own node, and \".\" is that node. Next names a node further down in
// the text, so references can be settled only after the nodes exist.
constexpr const char* twoLamps = R"(
<Node name="Room" at="1 2 3" layer="Indoor" tag="Home">
    <Lamp Power="2.5" Side="Right" Tint="#ff000080" Socket="Wall/Socket" Next="Second" Enabled="0"/>
    <Node name="Wall"><Node name="Socket"/></Node>
    <Node name="Second" hidden="1">
        <Lamp Next="."/>
        <Node name="Cable"/>
    </Node>
</Node>)";
}  // namespace

TEST_F(TemplateTest, MakesTheTreeItDescribes) {
    auto source = Template::Read(twoLamps, "room.xml");
    ASSERT_TRUE(source);
    Node* parent = Node::Create("House");
    // Two trees from one source: the references of each must stay inside it.
    for (int round = 0; round < 2; ++round) {
        Node* room = source->Make(parent);
        Lamp* first = room->Get<Lamp>();
        Lamp* second = room->Find("Second")->Get<Lamp>();
        EXPECT_EQ(room->GetPosition(), Vec3(1, 2, 3));
        EXPECT_EQ(room->Find("Wall")->GetLayer(), Scenes::GetLayer("Indoor"));
        // The first room still stands in the second round and is the one found by its tag.
        EXPECT_EQ(Scenes::FindByTag("Home"), parent->GetChild(0));
        EXPECT_EQ(first->power, 2.5);
        EXPECT_EQ(first->side, Side::Right);
        // The last two digits are the alpha, 80 in hexadecimal being 128.
        EXPECT_EQ(first->tint, Color::FromBytes(255, 0, 0, 128));
        EXPECT_EQ(first->socket, room->Find("Wall/Socket"));
        EXPECT_EQ(first->next, second);
        EXPECT_EQ(second->next, first);
        EXPECT_FALSE(first->IsActive());
        EXPECT_EQ(second->bound, room->Find("Second/Cable"));
        // Switched off by Enabled=\"0\", the lamp is still created, because its node is active.
        EXPECT_EQ(first->order, "bind created ");
        EXPECT_EQ(second->order, "bind ");  // hidden
        EXPECT_TRUE(lines.empty());
    }
}

TEST_F(TemplateTest, NamesWhatIsWrongAndGoesOn) {
    // The wrong closing tag stands on the third line, and that is the line the message names.
    EXPECT_EQ(Template::Read("<Node>\n<Node>\n</Nod></Node>", "broken.xml"), nullptr);
    EXPECT_TRUE(TookError("broken.xml:3: "));
    EXPECT_EQ(Template::Read("", "empty.xml"), nullptr);
    EXPECT_TRUE(TookError("empty.xml:1: "));
    auto source = Template::Read(R"(<Node>
        <Lmap/>
        <Lamp Power="much" Next="Nowhere" Colour="red"/>
        <Node name="Good" weight="3" hidden="yes"/>
    </Node>)",
                                 "room.xml");
    ASSERT_TRUE(source);
    EXPECT_TRUE(TookError("room.xml:2: <Lmap>"));
    // Both trees must stand in spite of the mistakes. The last check below then shows that the
    // second making did not repeat the messages.
    for (int round = 0; round < 2; ++round) EXPECT_TRUE(source->Make()->Find("Good"));
    EXPECT_TRUE(TookError("room.xml:3: Power=\"much\" does not fit"));
    EXPECT_TRUE(TookError("room.xml:3: Next=\"Nowhere\" leads to no"));
    EXPECT_TRUE(TookError("room.xml:3: <Lamp> has no attribute Colour"));
    EXPECT_TRUE(TookError("room.xml:4: <Node> has no attribute weight"));
    EXPECT_TRUE(TookError("room.xml:4: hidden=\"yes\" is neither 0 nor 1"));
    EXPECT_FALSE(TookError("has no attribute"));  // said once
}

TEST_F(TemplateTest, CopiesStandOnTheirOwn) {
    Node* outside = Node::Create("Outside");
    Node* room = Template::Read(twoLamps, "room.xml")->Make();
    Lamp* first = room->Get<Lamp>();
    Lamp* second = room->Find("Second")->Get<Lamp>();
    // Points out of the tree, so the copy keeps it, while references that stay inside are turned
    // to the copied nodes and lamps.
    first->socket = outside;
    first->all = {first, second};
    first->notDescribed = 5;
    Node* copy = room->Copy(outside);
    Lamp* copied = copy->Get<Lamp>();
    EXPECT_EQ(copy->GetParent(), outside);
    // The copy keeps its place relative to the parent.
    EXPECT_EQ(copy->GetLocalPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(copied->power, 2.5);
    EXPECT_EQ(copied->socket, outside);
    EXPECT_EQ(copied->next, copy->Find("Second")->Get<Lamp>());
    EXPECT_EQ(copied->next->next, copied);
    EXPECT_EQ(copied->next->bound, copy->Find("Second/Cable"));
    ASSERT_EQ(copied->all.size(), 2u);
    EXPECT_EQ(copied->all[1], copied->next);
    EXPECT_EQ(copied->notDescribed, 5);
    EXPECT_FALSE(copied->IsEnabled());
    EXPECT_FALSE(copied->next->GetNode().IsShown());
}

TEST_F(TemplateTest, ScenesReplaceEachOther) {
    // The loader is shared by the whole program, so the old one is kept and put back at the end.
    const Scenes::Loader before = Scenes::SetLoader([](std::string_view name) -> std::shared_ptr<Template> {
        if (name == "Meadow")
            return Template::Read(
                R"(<Scene ambient="#102030" fog="#ffffff" fogEnd="50"><Node name="Ground"/><Node name="Sun"/></Scene>)",
                "meadow.xml");
        if (name != "Cave") return nullptr;
        std::string nodes;
        // A thousand children make the scene too long for a single frame, so the progress can be
        // seen while it is built.
        for (int i = 0; i < 1000; ++i) nodes += "<Node/>";
        return Template::Read("<Scene><Node name=\"Rock\">" + nodes + "</Node></Scene>", "cave.xml");
    });
    Node* hero = Node::Create("Hero");
    Scenes::Keep(*hero);
    Scenes::Load("Meadow");
    // Load merely asks for the scene; the change happens in the next frame.
    EXPECT_FALSE(Scenes::Find("Ground"));
    RunFrame();
    Ref<Node> ground = Scenes::Find("Ground");
    EXPECT_TRUE(ground && ground->IsActive() && Scenes::Find("Sun"));
    EXPECT_EQ(Scenes::GetSurroundings().ambient, Color::FromBytes(0x10, 0x20, 0x30));
    EXPECT_EQ(Scenes::GetSurroundings().fogEnd, 50);
    EXPECT_TRUE(Scenes::GetSurroundings().fog);
    EXPECT_FALSE(FrameLoop::IsWorthDrawing()) << "nothing in it has started";
    RunFrame();
    EXPECT_TRUE(FrameLoop::IsWorthDrawing());

    Scenes::Load("Sea");
    RunFrame();
    EXPECT_TRUE(TookError("there is no scene Sea"));
    // A scene that is not found leaves the present one standing.
    EXPECT_TRUE(ground);

    auto load = Scenes::LoadSlowly("Cave");
    RunFrames(2);
    EXPECT_GT(load->GetProgress(), 0.1f);
    // While the new scene is being built the old one stays, and nothing of the new one can be
    // found.
    EXPECT_TRUE(ground && !Scenes::Find("Rock"));
    while (!load->IsDone()) RunFrame();
    EXPECT_FALSE(ground);
    EXPECT_EQ(Scenes::Find("Rock")->GetChildCount(), 1000);
    EXPECT_EQ(Scenes::GetCurrent(), "Cave");
    // Cave sets no fog, and that of Meadow must not stay behind.
    EXPECT_FALSE(Scenes::GetSurroundings().fog);
    EXPECT_TRUE(hero->IsAlive());
    Scenes::SetLoader(before);
}
