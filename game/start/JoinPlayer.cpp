#include "game/core/resources/ConfirmWinSys.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/start/JoinFloors.h"

namespace {
class Answers : public AbovePlayer {
    void Tell(const std::string& text, Action closed) override { ConfirmWinSys::OpenSys(text, std::move(closed)); }
    void Ask(const std::string& text, Action sure, Action cancel) override {
        const auto closeAndGoOn = [sure] {
            ConfirmWinSys::Close();
            if (sure) sure();
        };
        ConfirmWinSys::OpenSys({.content = text,
                                .second = ConfirmTitleStr::Sure,
                                .onFirst = cancel,
                                .onSecond = closeAndGoOn,
                                .onClose = cancel});
    }
    // PENDING(items): ItemShowSys::OpenItemsShow, and ItemPreviewSys::OpenItemsPreview of the kind TotalDayReward
    void ShowItems(const List<ItemBase>&) override {}
    void PreviewItems(const List<ItemBase>&) override {}

    // PENDING(maps): the id of the map that is loaded
    std::uint32_t GetSceneMapId() override { return CNetSys::Instance()->GetMainMapId(); }
};
}  // namespace

void JoinPlayer() {
    static Answers answers;
    AbovePlayer::Use(&answers);
}
