/*
 * Looks at start for mesh data on a surface found through root, installs the asset at navmeshData
 * when there is none, and in that case also clears all installed navigation at the end.
 */
#include "game/core/rules/spare/Mapmgr.h"

#include "engine/assets/Assets.h"
#include "engine/world/Nav.h"

DESCRIBED(Mapmgr);

void Mapmgr::Describe(Class<Mapmgr>& c) {
    c.base<Component>()
        .field("root", &Mapmgr::root)
        .field("needResetNav", &Mapmgr::needResetNav)
        .field("navmeshData", &Mapmgr::navmeshData);
}

void Mapmgr::Started() {
    const NavSurface* surface = root ? root->Get<NavSurface>() : nullptr;
    needResetNav = !surface || !surface->HasData();
    if (!needResetNav || navmeshData.empty()) return;
    Nav::RemoveAll();
    Nav::Install(Assets::Load<NavData>(navmeshData));
}

void Mapmgr::Destroyed() {
    if (needResetNav) Nav::RemoveAll();
}
