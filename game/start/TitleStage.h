#pragma once
// The stage of the title scene: the road with its lamps, one of them burning, and the camera that tells how the others
// went out.
#include "engine/scene/Component.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Text.h"

class TitleStage : public Component {
public:
    static void Describe(Class<TitleStage>& c);
    Ref<Node> eye;     // with the camera
    Ref<Node> flames;  // a place for each flame, the nearest first
    Ref<Node> shots;   // for each chapter of the story, where the camera begins and where it glides
    Ref<SoundSource> music;

    // Twenty seconds: pictures, with the words below them. Ends in the dark.
    Routine Tell(Ref<Text> words, Ref<Graphic> curtain);

    void Created() override;
    void Started() override;
    void Frame() override;

private:
    void Light(int count);
    Routine Light(int from, int to, double seconds);
    void Film(int chapter, double seconds);
};
