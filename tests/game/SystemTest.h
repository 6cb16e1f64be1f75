#pragma once
// A root with only the systems under test, logged in, and the screen as the player sees it.
//
//     class SignSysTest : public SystemTest {
//         SignSysTest() : SystemTest({Row<SignSys>(SystemEnum::Sign)}) {}
//     };
#include "engine/device/Device.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/resources/UIManager.h"
#include "tests/engine/Harness.h"
#include "tests/game/support/FakeAboveCore.h"

class SystemTest : public PageTest {
protected:
    template <class T>
    static SystemRow Row(SystemEnum id) {
        return {id, "Sys", [](Node& node) -> CGameSystem* { return node.Add<T>(); }};
    }
    explicit SystemTest(const std::vector<SystemRow>& rows) {
        Device::SetPackageFolder(BUILD_FOLDER "/content");
        CGameRoot::SetSystems(rows);
        Node* root = Node::Create("CGameRoot");
        root->Add<UIManager>();
        root->Add<CGameRoot>();
        CGameRoot::Instance()->LoadFileData();
        FakeCore().login = true;
    }
    ~SystemTest() override {
        CGameRoot::SetSystems({});
        Pointers::SetEnabled(true);
    }
    // Widgets are looked for on this page from now on.
    template <class View>
    void LookAt() {
        RunFrame();
        page = Scenes::FindFirst<View>()->GetNode();
    }
    template <class View>
    static bool Exists() {
        return Scenes::FindFirst<View>() != nullptr;
    }
};
