/*
 * Lets the player floor open windows and ask for the current map without knowing the features
 * behind them: JoinPlayer registers one object, and its functions pass the call on to the confirm,
 * item and ad windows or to MapSceneSys. The lambdas copy the callbacks they need, because they
 * run after the call has returned.
 */
#include "engine/scene/Scene.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/tables/Maps.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/features/items/popups/ItemShowSys.h"
#include "game/features/shop/AdMaskSys.h"
#include "game/features/shop/AdMonthCardSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/AbovePlayer.h"
#include "game/start/JoinFloors.h"

namespace {
class Answers : public AbovePlayer {
    void Tell(const std::string& text, Action closed) override {
        const auto left = [closed] {  // once the window has gone, since it may ask for the next one
            if (closed) FrameLoop::Post(closed);
        };
        ConfirmWinSys::OpenSys({.content = text, .first = ConfirmTitleStr::Sure, .onLeft = left});
    }
    void Ask(const std::string& text, Action sure, Action cancel) override {
        // Closes before going on, so that a window which `sure` opens is not the one closed here.
        const auto closeAndGoOn = [sure] {
            ConfirmWinSys::Close();
            if (sure) sure();
        };
        // `cancel` is bound twice, to the first button and to closing the window, so both ways out
        // count as a no.
        ConfirmWinSys::OpenSys({.content = text,
                                .second = ConfirmTitleStr::Sure,
                                .onFirst = cancel,
                                .onSecond = closeAndGoOn,
                                .onClose = cancel});
    }
    void ShowItems(const List<ItemBase>& items) override { ItemShowSys::OpenItemsShow(items); }
    // He owns these already, so the popup must not grant them.
    void PreviewItems(const List<ItemBase>& items) override {
        ItemPreviewSys::OpenItemsPreview(ItemPreviewType::TotalDayReward, items, "", [] { return false; });
    }
    void ShowAdMask(bool on) override { on ? AdMaskSys::OpenAdMask() : AdMaskSys::CloseAdMask(); }
    void AskVideoOrCard(Action watch, Action useCard) override { AdMonthCardSys::Ask(watch, useCard); }

    std::uint32_t GetSceneMapId() override {
        const Rec<ResMapData>& loaded = MapSceneSys::Instance()->mapTab;
        // With no map loaded the id is 0.
        return loaded ? loaded->data.id : 0;
    }
};
}  // namespace

void JoinPlayer() {
    static Answers answers;
    AbovePlayer::Use(&answers);
}
