// What the pages offer to scripts and the game itself never calls, tried from a script in the started game.
#include "game/core/framework/LuaManager.h"
#include "game/core/resources/AudioMgr.h"
#include "game/features/items/spare/ItemClick.h"
#include "tests/game/support/GameTest.h"
#include "twins/settings.h"

namespace {
// Scripts run in the Lua state of the started game, so what one Eval leaves in a global can be
// read by the next one in the same test.
class ScriptCalls : public GameTest {
protected:
    // Runs the lines as the body of a Lua function that is called at once, so they may use return
    // and their locals stay inside. The answer passes through tostring: nil becomes "nil" and a
    // boolean "true" or "false". A chunk that does not run gives "failed", which no expected
    // answer equals. Callers that want just the effect ignore the result.
    static std::string Eval(std::string_view lines) {
        LuaManager& lua = *LuaManager::Instance();
        // The script is followed by the closing end on the same line, so a Lua line comment in it
        // would swallow that end. Both net and result are globals here, which is why scripts can
        // use net without fetching it.
        const std::string chunk = Format("net = CNetSys.Instance(); result = tostring((function() {0} end)())", lines);
        if (!lua.CallString(chunk + "; function Result() return result end", "test")) return "failed";
        return (*lua.GetLuaFunction("Result"))({}).AsText();
    }
};

TEST_F(ScriptCalls, QuestionsAreAnswered) {
    Launch();
    // Two entries let the Getmd5Info row find 'b' and miss 'c', which joined together read "2nil".
    Net().settingCS->md5_list = {Rec<SGMD5Info>::Make(SGMD5Info{"a", "1"}), Rec<SGMD5Info>::Make(SGMD5Info{"b", "2"})};
    // The order of the rows matters, as they share one game. Equipment 510101 is added before
    // UpdateRed raises the mark for it and ClearEquipRed takes the mark away; pets and device are
    // globals set in one row and read in later ones. The layers row expects an unsigned 32-bit
    // value: ~4 is -5, and 4294967296 - 5 is 4294967291.
    const std::pair<const char*, const char*> cases[] = {
        {"return net:GetSlotStrengCost(1)[1].count == net:GetSlotStrengCost(1, 1)[1].count", "true"},
        {"local list = BagSys.SortBagList({ItemBase(110001, 1), ItemBase(110003, 1)}, 1); return list[1].ItemID",
         "110003"},
        {"net:AddItemOne(510101, 1); return #BagSys.GetListBySubType(ItemType.E_Equip, ItemType.E_Equip)", "1"},
        {"return BagSys.GetWareHouseItemNum(510101) .. tostring(BagSys.IsWareHouseFull())", "0false"},
        {"return RoleEquipSys.GetSlotEquip(1)", "nil"},
        {"RoleEquipSys.UpdateRed(BagSys.GetEquipByID(510101)[1]); return RoleEquipSys.Instance():RoleEquipRed()",
         "true"},
        {"RoleEquipSys.ClearEquipRed(1); return RoleEquipSys.Instance():RoleEquipRed()", "false"},
        {"return RoleEquipSys.LevelMonsterAttr().dam > 0", "true"},
        {"return SkillSys.CheckAccountRex('守夜人的长剑')", "true"},
        {"return SkillSys.CheckAccountRex('守夜人的旧长剑') or SkillSys.CheckAccountRex('剑a') or "
         "SkillSys.CheckAccountRex('')",
         "false"},
        {"return TalentSys.GetIsunlock(net.talentTreeCS, 0, 1011)", "false"},
        {"net:AddPetByID(800001); net:AddPetByID(800002); pets = net:GetPets(); return PetSys.PetSameType(pets[1].id, "
         "pets[2])",
         "false"},
        {"return PetSys.PetSameType(pets[2].id, pets[2])", "true"},
        {"return PetSys.PetsUnlockall({800001, 800002}) and not PetSys.PetsUnlockall({800001, 800003})", "true"},
        {"return #PetSys.GetTwoTalent(1, PetSys.PetData(800001))", "2"},
        {"return PetRules.Talent(PetRules.GetRandomTalentOneWithWeight({}, PetRules.GetResPet(800001))) ~= nil",
         "true"},
        {"return PetSys.GetStr(pets[1]):match('^[%d,]+|%d+:%d+,') ~= nil", "true"},
        {"return NewbieSys.DayUnLock(0) and not NewbieSys.DayUnLock(1)", "true"},
        {"return NewbieSys.TabFilter(2015) and not NewbieSys.TabFilter(2016) and FestivalSys.GetDayIndex(3003)", "2"},
        {"return NewbieSys.DaysRed() and not NewbieSys.RedPoint() and not NewbieSys.ProcessRed()", "true"},
        {"return AchieveSys.GetAchieveData(0)", "nil"},
        {"net:OpenOrCloseSound(false); return SettingSys.GetSoundOn()", "false"},
        {"return net:Getmd5Info('b').md5 .. tostring(CNetSys.Getmd5Info('c'))", "2nil"},
        {"device = DeviceBaseControl.Instance(); device:ReadExternalPermission('False'); return "
         "device.HasAllExternalPermission",
         "false"},
        {"device:HasExternalPermission('true'); return device.HasAllExternalPermission", "true"},
        {"device:ReadExternalPermission('false'); return device.HasAllExternalPermission", "false"},
        {"local felt = UIManager.Instance():GetUI('uisetting/UINotice'):Add('TouchVolume'); felt.layers = ~4; "
         "return felt.layers",
         "4294967291"},
        {"local ids = GetIdentertyControl.Instance(); return ids.IDFA == ids.UUID and ids.Identerty == "
         "device.DeviceUUID",
         "true"},
    };
    for (const auto& [script, answer] : cases) EXPECT_EQ(Eval(script), answer) << script;
}

TEST_F(ScriptCalls, WhatIsGivenAndTakenWithoutFlagsIsSaved) {
    Launch(30);
    // The player may own some already, so the counts are compared with this one: five more after
    // the first restart, then 5 - 2 = 3 more after the second. Reading after Restart shows that
    // the change reached the save and not just memory.
    const int before = Net().GetItemNum(210001);
    Eval("net:AddItemOne(210001, 5)");
    Restart();
    EXPECT_EQ(Net().GetItemNum(210001), before + 5);
    Eval("net:ReduceItemOne(210001, 2)");
    Restart();
    EXPECT_EQ(Net().GetItemNum(210001), before + 3);
}

TEST_F(ScriptCalls, NegativeSumsChangeNothing) {
    Launch(30);
    // Declarators are initialised from left to right, so the second can already use the first. The
    // level stands in the same text as the diamonds, so a change made by SetExp is noticed too.
    const std::string balance = "return net:GetDiamond() .. ' ' .. net:GetLevel()", before = Eval(balance);
    for (const char* call :
         {"net:AddMoney(CoinType.Diamond, -5)", "net:ReduceMoney(CoinType.Diamond, -5)", "net:SetExp(-5)"}) {
        Eval(call);
        EXPECT_EQ(Eval(balance), before) << call;
    }
}

TEST_F(ScriptCalls, WindowsOpenAndTellTheScriptWhenTheyAreDone) {
    Launch(30);
    const struct {
        const char* script;
        SystemEnum window;
        const char* button;
    } cases[] = {
        {"ItemTipSys.OpenItemTip(ItemBase(210001, 3), Done)", SystemEnum::ItemTip, "CloseBG"},
        {"SkillInfoSys.OpenSkillInfoById(3000001, true, true, false, true, Done)", SystemEnum::SkillInfo, "CloseBtn"},
        {"ItemPreviewSys.OpenItemsPreview(ItemPreviewType.SignReward, {ItemBase(210001, 3)}, 'test', Done)",
         SystemEnum::ItemPreview, "TakeBtn"},
    };
    for (const auto& [script, window, button] : cases) {
        SCOPED_TRACE(script);
        // The counter starts at zero for each window. Done is a global function, so it is still
        // there when the button is tapped, long after this script has returned.
        Eval(Format("told = 0; function Done() told = told + 1 end; {0}", script));
        ASSERT_TRUE(IsOpen(window));
        Tap(button);
        // Exactly "1" is expected, so a callback that is left out fails here as well as one that
        // comes twice.
        EXPECT_EQ(Eval("return told"), "1");
        CGameRoot::CloseAllOverlapState();
    }
}

TEST_F(ScriptCalls, ASoundThatLoopsCanBeStoppedAndNothingIsStoppedForNothing) {
    Launch();
    // Counts the sources below the audio node that have a clip and loop. Loops that were running
    // before the test are counted too, hence the comparison with before.
    const auto countPlaying = [] {
        return std::ranges::count_if(AudioMgr::Instance()->GetNode().GetAllBelow<SoundSource>(),
                                     [](SoundSource* source) { return source->GetClip() && source->IsLooping(); });
    };
    const auto before = countPlaying();
    for (const char* play : {"PlaySound(11300203, true)", "PlayLoopAudio(11300203)"}) {
        Eval(Format("sound = AudioMgr.{0}", play));
        EXPECT_EQ(countPlaying(), before + 1) << play;
        Eval("AudioMgr.StopLoopAudio(sound)");
        EXPECT_EQ(countPlaying(), before) << play;
    }
    EXPECT_EQ(Eval("return AudioMgr.PlaySoundAtPos(11300203, {x = 0, y = 0, z = 0}) ~= nil"), "true");
    // With the audio turned off PlaySound gives nil, and that nil is then handed to the pause and
    // stop calls. An error in any of these steps would make the answer "failed" instead of "nil".
    EXPECT_EQ(Eval("AudioMgr.TurnOnAudio(false); sound = AudioMgr.PlaySound(11300203, true); "
                   "AudioMgr.PauseLoopAudio(sound, true); AudioMgr.StopLoopAudio(sound); "
                   "UIManager.UnloadUITextrue(nil); return sound"),
              "nil");
}

TEST_F(ScriptCalls, APictureThatNamesAnItemOpensItsTip) {
    Launch();
    Open(R"(<Image sprite="plain" size="100 100"><ItemClick uid="210001"/></Image>)");
    // The click handler is called directly on the page's node, so this tests what ItemClick
    // attached and not the way of a tap through the screen.
    UIEventListener::Get(*page)->onClick(*page);
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));
}
}  // namespace
