#pragma once
// Base of all that is placed on a map: spawns, boxes, NPCs, transfers, towers and drops. The layout calls Plant at the
// start and at each wave; what passes its check then builds what it shows, until Clean gives that back.
// Placed nodes stand half a unit above the ground.
#include <string>

#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"

class BaseBar2D;
class GopoolRes;

class Plant2D : public Component {
public:
    static constexpr float aboveGround = 0.5f;
    static void Describe(Class<Plant2D>& c);

    void Plant();
    void InitPlant();  // checks and takes its id, but builds nothing
    void InitIdOnce();
    void RePlant();  // builds again without a new check
    void Clean();    // gives back models and bar; it keeps its ids
    void Destroy();  // cleans it and ends its listening; the component stays with the layout

    void TiggerIn();  // the hero touches it
    void TiggerOut();
    void Collect();
    void ClearTigger();  // it no longer answers those three

    virtual Vec3 GetPosition();  // on the ground

    std::uint32_t plantId = 0;  // the monster, item, box, NPC or map that was placed last; 0 is none
    int uid = 0;                // for its whole life; the save's boxes are kept by it
    int parentUID = 0;          // of the box that armed this spawn
    bool CanPlant = false;      // the result of the last check
    std::string plantName;

    virtual void JoinMap() {}  // once for each load, before the first planting: the place to begin listening

protected:
    virtual bool OnCheckPlant() { return true; }
    virtual std::uint32_t GetPlantID() { return 0; }
    virtual void OnPlant(std::uint32_t id) {}
    virtual void OnClear2D() {}
    virtual void OnTriggerIn() {}
    virtual void OnTriggerOut() {}
    virtual void OnCollect() { Clean(); }

    void Name(std::string_view prefix, std::uint32_t id);  // shows its node and names it
    void DropBar();
    Ref<BaseBar2D> nameBar;

private:
    int identity = 0;
};

// What the hero can touch: a box or an NPC, with one model.
class Resource2D : public Plant2D {
public:
    static void Describe(Class<Resource2D>& c);
    std::uint32_t id = 0;

protected:
    std::uint32_t GetPlantID() override { return id; }
    void OnClear2D() override;
    Node& BuildModel(std::uint32_t modelId);  // in place of the last one; answers the node that a bar follows
    Ref<GopoolRes> model;
};
