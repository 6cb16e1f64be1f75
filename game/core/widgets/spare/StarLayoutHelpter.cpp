/*
 * Shows a row of stars using the child images of its node. BindDataSource hides the stars, then
 * shows as many as asked for and gives each a sprite by kind and rank. It may be called again with
 * new numbers.
 */
#include "game/core/widgets/spare/StarLayoutHelpter.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Describe.h"

DESCRIBED(StarLayoutHelpter);
DESCRIBED_ENUM(starEnum, {{"Hero", 0}, {"Equip", 1}});

void StarLayoutHelpter::Describe(Class<StarLayoutHelpter>& c) {
    c.base<Component>()
        .field("imgeEnum", &StarLayoutHelpter::imgeEnum)
        .field("herostar1", &StarLayoutHelpter::herostar1)
        .field("herostar2", &StarLayoutHelpter::herostar2)
        .field("equipstar1", &StarLayoutHelpter::equipstar1)
        .field("equipstar2", &StarLayoutHelpter::equipstar2)
        .method("BindDataSource", &StarLayoutHelpter::BindDataSource);
}

void StarLayoutHelpter::Init() {
    // Collected once and kept while the list is not empty, so children added later are not picked
    // up.
    if (starItems.empty())
        for (Node* child : GetNode().GetChildren())
            if (auto* image = child->Get<Image>()) starItems.Add(image);
    for (const Ref<Image>& star : starItems)
        if (star) star->GetNode().Show(false);
}

void StarLayoutHelpter::BindDataSource(int count, int max, bool gray) {
    Init();
    for (int i = 0; i < std::min(count, starItems.Count()); ++i) {
        const Ref<Image>& star = starItems[std::size_t(i)];
        if (!star) continue;
        star->GetNode().Show(true);
        // Stars beyond max upgrade the first ones: count 7 and max 5 make the first 2 better. At
        // or below max none are.
        ShowStar(*star, i < count - max, gray);
    }
}

void StarLayoutHelpter::ShowStar(Image& star, bool better, bool gray) const {
    const bool hero = imgeEnum == starEnum::Hero;
    const std::string& path = hero ? (better ? herostar2 : herostar1) : (better ? equipstar2 : equipstar1);
    // If the load yields nothing, the star keeps its present sprite.
    if (auto sprite = Assets::Load<Sprite>(path)) star.SetSprite(std::move(sprite));
    star.SetGrey(gray);
}
