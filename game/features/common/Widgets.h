#pragma once
// Small helpers for filling pages. They take whatever a view binds: a node or any widget.
//
//     Show(CtrlUI->Lock, item.IsLock());
//     CtrlUI->Level->SetText(PageText(levelText, item.ItemLevel()));
#include <string>

#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "game/core/rules/GameItemHelper.h"

enum class ClickSound : std::uint32_t;

// A bound node, or the node of a bound widget.
struct Widget : Ref<Node> {
    Widget() = default;
    Widget(std::nullptr_t) {}
    Widget(Ref<Node> node) : Ref<Node>(node) {}
    Widget(Node& node) : Ref<Node>(node) {}
    template <std::derived_from<Component> T>
    Widget(const Ref<T>& widget) : Ref<Node>(widget ? Ref<Node>(widget->GetNode()) : Ref<Node>()) {}
};

inline void Show(Widget widget, bool on) {
    if (widget) widget->Show(on);
}

// The numbered text in the language of the moment, with its arguments put in.
template <class... Args>
std::string PageText(int id, const Args&... args) {
    return Format(GameItemHelper::GetPageValue(id), args...);
}

// Counts and prices: 9999, then "1.2万" or "12.3K".
constexpr std::uint64_t firstShortNumber = 10000;
std::string ShortNumber(std::int64_t number);

void SetPicture(const Ref<Image>& image, std::uint32_t resource);
void SetItemIcon(const Ref<Image>& image, std::uint32_t item);

// The part at this path below a piece. A piece that lacks it is a mistake of the page, and throws.
Node& PartOf(const Component& piece, std::string_view path);

// What a press on the widget does from now on, in place of what it did before. For cells, which are filled again and
// again; a page's own buttons are rows of Bind, which end with the page.
// The press sounds by itself, as a button unless another sound is named.
void OnPress(Widget widget, std::function<void()> action);
void OnPress(Widget widget, ClickSound sound, std::function<void()> action);
