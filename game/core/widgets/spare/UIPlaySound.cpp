/*
 * Plays one sound at the moment that `state` names. Created, Enabled and the press handler each
 * compare `state` with their own moment and go on to Play, which loads the clip when it is first
 * needed and plays it from one source shared by all instances.
 */
#include "game/core/widgets/spare/UIPlaySound.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/widgets/UIEventListener.h"

DESCRIBED(UIPlaySound);
DESCRIBED_ENUM(SoundPlayEnum, {{"OnAwake", 0}, {"OnEnable", 1}, {"OnClick", 2}});

void UIPlaySound::Describe(Class<UIPlaySound>& c) {
    c.base<Component>()
        .field("state", &UIPlaySound::state)
        .field("audio_name", &UIPlaySound::audio_name)
        .field("volume", &UIPlaySound::volume)
        .method("Play", &UIPlaySound::Play);
}

// After the sounds that were there before.
void UIPlaySound::Created() {
    UIEventListener& listener = *UIEventListener::Get(GetNode());
    // The former handler is captured and called first, so several components can listen to one
    // node. `self` is tested at each press because the handler may outlive this component.
    listener.onClickToSound = [before = listener.onClickToSound, self = Ref<UIPlaySound>(this)](Node& pressed) {
        if (before) before(pressed);
        if (self) self->OnClick(pressed);
    };
    if (state == SoundPlayEnum::OnAwake) Play();
}

void UIPlaySound::Enabled() {
    if (state == SoundPlayEnum::OnEnable) Play();
}

void UIPlaySound::OnClick(Node&) {
    if (state == SoundPlayEnum::OnClick) Play();
}

void UIPlaySound::Play() {
    // Loading comes before the audio check, so a call while audio is off already fetches the clip.
    if (!clip && !audio_name.empty()) clip = Assets::Load<Sound>(audio_name);
    if (!clip || !AudioMgr::IsAudioOn()) return;
    static Ref<SoundSource> shared;
    if (!shared) {
        Node* node = Node::Create("UIAudio");
        Scenes::Keep(*node);
        shared = node->Add<SoundSource>();
    }
    shared->PlayOnce(clip, volume);
}
