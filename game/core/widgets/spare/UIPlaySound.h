#pragma once
// Plays a sound when its node is made, shown or pressed.
#include "engine/sound/SoundSource.h"

enum class SoundPlayEnum { OnAwake = 0, OnEnable = 1, OnClick = 2 };

class UIPlaySound : public Component {
public:
    static void Describe(Class<UIPlaySound>& c);
    SoundPlayEnum state = SoundPlayEnum::OnClick;
    std::shared_ptr<Sound> clip;
    std::string audio_name;  // path of the clip, loaded at the first playing
    float volume = 1;

    // From a source that all pages share: the sound goes on when its own page closes.
    void Play();
    void OnClick(Node& pressed);

    void Created() override;
    void Enabled() override;
};
