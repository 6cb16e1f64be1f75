#pragma once
// One entry of the book of monsters: what it gives, where its monster lives, and raising it.
#include "game/core/resources/PageSys.h"

class UIMonsterBookInfoPageView;
struct ResMonsterData;
struct SGMonsterBookCS;
struct SGMonsterBookOneCS;

class UIMonsterBookInfoSys : public OverlapPageSys<UIMonsterBookInfoSys, UIMonsterBookInfoPageView> {
public:
    UIMonsterBookInfoSys();
    ~UIMonsterBookInfoSys() override;
    static void Describe(Class<UIMonsterBookInfoSys>& c);
    // With `outside`, the entry is that of `book` and cannot be raised.
    static void OpenSys(const Rec<ResMonsterData>& monster, bool outside = false,
                        const Rec<SGMonsterBookCS>& book = {});
    static void TryLvup(const Rec<SGMonsterBookOneCS>& entry);  // silent when the player cannot pay

protected:
    void BindFunc() override;
    void Draw() override;

private:
    Rec<SGMonsterBookOneCS> FindEntry() const;

    Rec<ResMonsterData> monsterData;
    Rec<SGMonsterBookCS> monsterBookCS;
    bool useOutSourceData = false;
};
