/*
 * Shows the icon of the skin in use; without a record for it the image stays as it was.
 */
#include "game/features/common/hud/HeroFace.h"

#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"

void ShowHeroFace(const Ref<Image>& image) {
    if (const auto skin = GetRecordById<ResHeroSkinData>(Net().GetCurrentRoleSkinID()))
        SetPicture(image, skin->data.icon);
}
