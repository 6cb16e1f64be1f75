#pragma once
// A row of stars. Beyond the most there can be, stars are shown as better ones from the left.
#include "engine/base/Rec.h"
#include "engine/ui/Image.h"

enum class starEnum { Hero = 0, Equip = 1 };

class StarLayoutHelpter : public Component {
public:
    static void Describe(Class<StarLayoutHelpter>& c);
    List<Ref<Image>> starItems;
    starEnum imgeEnum = starEnum::Hero;
    std::string herostar1 = "uis/uiatlas/xing", herostar2 = "uis/uiatlas/xing3";
    std::string equipstar1 = "uis/uiatlas/xing1", equipstar2 = "uis/uiatlas/xing2";

    void BindDataSource(int count, int max, bool gray);

private:
    void Init();
    void ShowStar(Image& star, bool better, bool gray) const;
};
