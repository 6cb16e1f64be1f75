/*
 * Gives pages common ways to write numbers, load pictures, find parts and set what a press does.
 */
#include "game/features/common/Widgets.h"

#include "game/core/resources/PageSys.h"
#include "game/features/common/names/SoundId.h"

std::string ShortNumber(std::int64_t number) {
    // The shortener takes unsigned numbers, where -1 would become a huge count, so negative ones
    // are written in full.
    return number < 0 ? ToText(number) : GameItemHelper::LongNumToStr(std::uint64_t(number), firstShortNumber);
}

void SetPicture(const Ref<Image>& image, std::uint32_t resource) {
    UIManager::Instance()->LoadUITextrue(*image, resource);
}

void SetItemIcon(const Ref<Image>& image, std::uint32_t item) { UIManager::Instance()->LoadItemIcon(*image, item); }

Node& PartOf(const Component& piece, std::string_view path) {
    Node* part = piece.GetNode().Find(path);
    if (!part) throw Error(Format("the piece {0} has no part \"{1}\"", piece.GetNode().GetName(), path));
    return *part;
}

void OnPress(Widget widget, std::function<void()> action) { OnPress(widget, ClickSound::Button, std::move(action)); }

void OnPress(Widget widget, ClickSound sound, std::function<void()> action) {
    VoidDelegate& onClick = UIEventListener::Get(*widget)->onClick;
    // Cleared before the test, so an empty action leaves the widget with neither the old action
    // nor a sound.
    onClick = nullptr;
    if (!action) return;
    onClick = [sound, action = std::move(action)] {
        PlayClick(sound);
        action();
    };
}
