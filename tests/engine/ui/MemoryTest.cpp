/*
 * Puts one small page through its whole life a couple of thousand times and compares the heap in
 * use before and after, in builds without the address sanitizer.
 */
#include <malloc.h>

#include "engine/ui/Button.h"
#include "engine/ui/Tween.h"
#include "tests/engine/Harness.h"

#if !defined(__SANITIZE_ADDRESS__) && !__has_feature(address_sanitizer)

class MemoryTest : public PageTest {};

// An hour of pages that are made, pressed, animated, hidden and destroyed.
TEST_F(MemoryTest, PagesLeaveNothingBehind) {
    const auto source = Template::Read(R"(<Node fill="0"><Canvas/><ToggleGroup/>
        <Button name="A" size="100 100"><Text name="T" fill="0" text="text"/></Button>
        <Toggle name="B" size="100 100" at="0 200" group="."/><ScrollView size="100 100" at="0 -200" content="C"><Node name="C" size="100 500"/></ScrollView>
    </Node>)",
                                       "page");
    Node& kept = *source->Make();
    auto openOne = [&](int i) {
        page = source->Make();
        Get<Button>("A").onClick.Add(&At("A"), [] {});
        Tween::Scale(At("A"), Vec3(1.1f), 0.1).Loops(-1);
        At("A/T").Get<Text>()->SetText(ToText(i));
        // The copy goes straight into the page that stays, so leftovers there would pile up too.
        kept.Find("B")->Copy(&kept)->Destroy();
        kept.Show(i % 2);
        Press("A");
        page->Destroy();
        RunFrames(2);
    };
    // These rounds come before the measurement, so that what grows only at first is not counted.
    for (int i = 0; i < 200; ++i) openOne(i);
    lines.clear();
    const std::size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 2000; ++i) openOne(i);
    // 20000 bytes over 2000 rounds are ten a round, less than one lost block each time.
    EXPECT_LT(mallinfo2().uordblks, before + 20000);
}

#endif
