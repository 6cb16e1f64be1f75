#pragma once
// The skin master's page in the town: which hero the suit in use plays and in which skin. Both are bought for diamonds.
#include "game/core/resources/PageSys.h"
#include "game/features/hero/HeroCards.h"

class UIChooseSkinPageView;

class ChooseRoleSkinSys : public OverlapPageSys<ChooseRoleSkinSys, UIChooseSkinPageView> {
public:
    ChooseRoleSkinSys();
    ~ChooseRoleSkinSys() override;
    static void Describe(Class<ChooseRoleSkinSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::ChooseSkin); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void Choose(const CreateHeroData& hero, Rec<ResHeroSkinData> skin);  // without a skin, his first
    void UpdatePanel();
    void UpdateHeroPrice();
    bool Owns(const ResHeroSkinData& skin) const;  // of the chosen hero
    std::uint32_t Price() const;
    void Use();
    void Buy();

    CreateHeroData currentSelectHero;
    Rec<ResHeroSkinData> currentSelectSkin;  // none for a hero without skins
};
