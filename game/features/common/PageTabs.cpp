/*
 * Binds a grid of tabs and sets every part of a tab in both states, so a reused one carries
 * nothing over from its former page.
 */
#include "game/features/common/PageTabs.h"

#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "views/uitalent/UITalentPageItem.h"

DESCRIBED(PageTabs);

void PageTabs::Describe(Class<PageTabs>& c) { c.base<Component>(); }

void PageTabs::Show(Pages pages, std::function<void(int)> onPress) {
    const auto fill = [pages, onPress](Node& item, int page) {
        UITalentPageItemView& tab = *item.Get<UITalentPageItemView>();
        const bool owned = page < pages.owned;
        tab.Locked->Show(!owned);
        tab.Actived->Show(owned && page == pages.open);
        ::Show(tab.Icon, owned);
        SetPicture(tab.Icon, GameItemHelper::GetNumImg(page));
        OnPress(tab.ClickBtn, [onPress, page] { onPress(page); });
    };
    // 3 owned and 5 shown give five tabs, the last two locked; 6 owned and 5 shown give six.
    GetNode().Get<GridLayoutHelper>()->BindDataSource(std::max(pages.owned, pages.shown), fill);
}
