/*
 * Numbers pooled objects when they are taken and clears them when they come back; a uid of 0 marks
 * a free one, so returning it twice changes nothing.
 */
#include "game/core/resources/ObpoolMgr.h"

namespace {
int inUse = 0;
}

int ObpoolMgr::CountInUse() { return inUse; }

void ObpoolBase::Init() {
    ++inUse;
    static int last = 0;
    uid = last = last == INT32_MAX ? 1 : last + 1;
}
void ObpoolBase::ClearPool() { uid = 0; }
void ObpoolBase::ReleasePool() { ObpoolMgr::Return(this); }

void ObpoolMgr::Return(Ref<ObpoolBase> object) {
    ObpoolBase* back = object.Get();
    if (!back || back->uid == 0) return;
    back->ClearPool();
    // Set here as well, since a class may override ClearPool without calling the base.
    back->uid = 0;
    back->Renew();
    --inUse;
    if (back->m_pool) back->m_pool->push_back(back);
}
