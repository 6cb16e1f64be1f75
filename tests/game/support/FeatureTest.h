#pragma once
// The authority of a new player with only the pages under test, and no fight that changes his things meanwhile.
//
//     class BagSysTest : public FeatureTest {
//         BagSysTest() : FeatureTest({Row<BagSys>(SystemEnum::Bag), Row<ItemTipSys>(SystemEnum::ItemTip)}) {}
//     };
#include "game/core/framework/CGameRoot.h"
#include "game/features/common/Widgets.h"
#include "tests/game/support/PlayerTest.h"

class FeatureTest : public PlayerTest {
protected:
    template <class T>
    static SystemRow Row(SystemEnum id) {
        return {id, "Sys", [](Node& node) -> CGameSystem* { return node.Add<T>(); }};
    }
    explicit FeatureTest(const std::vector<SystemRow>& rows);
    ~FeatureTest() override;

    static bool IsOpen(SystemEnum system) { return CGameRoot::SystemIsOn(system); }
    static bool Sees(Widget widget) { return widget->IsActive(); }
    // A real press, once windows have finished opening. A ground that fills the screen is pressed in its corner.
    void Tap(Widget widget);
    // A page of the test's own, which may use the shared pieces; it becomes `page`.
    Node& OpenWithPieces(std::string_view xml);
    // Saves <name>.png in the folder that the environment variable PICTURES names; nothing without it.
    void Picture(std::string_view name);
    static void SetLanguage(Language language);
};
