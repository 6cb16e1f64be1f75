#pragma once
// The skill events that only show or play something. They go on while the fight is paused. Effects.h starts the usual
// ones.
#include <string>

#include "game/core/tables/Skills.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class Node;

class SkillEvtFx : public SkillEvtBase {
public:
    Effect effect;

protected:
    void OnStartEvt() override;
    void OnUpdateImp(float deltaTime) override;
    void OnCleanEvt() override;
    Ref<GopoolRes> fxRes;

private:
    Ref<Node> followRoot;
};

// The effect and sound of an event record, stretched to the record's range.
class SkillEvtRes : public SkillEvtFx {
public:
    RangeData rangeEvt;
    ResData resData;

protected:
    void OnStartEvt() override;
    void OnCleanEvt() override;
};

class SkillEvtAudio : public SkillEvtBase {  // at the place of its role; the sound outlasts it
public:
    std::uint32_t audioClipId = 0;

protected:
    void OnStartEvt() override;
    void OnCleanEvt() override { audioClipId = 0; }
};

// Plays a clip of the skill's owner and keeps it at the skill's attack speed.
class SkillEvtAnim : public SkillEvtBase {
public:
    static void Play(std::string_view clip, SkillInstance& skill);

protected:
    void OnInitEvt() override;
    void OnUpdateImp(float deltaTime) override;

private:
    std::string animClip;
};

// Puts the model of a piece of equipment into its role's hand for a while.
class SkillEvtArrow : public SkillEvtBase {
public:
    std::uint32_t arrowId = 0;
    float arrowDuration = 0;

protected:
    void OnInitEvt() override;
    void OnCleanEvt() override;

private:
    Ref<GopoolRes> mArrowRes;
};
