#pragma once
// Dresses the loaded land as a chapter or as a place beside the road: a template of content/prefabs/looks. It changes
// only what is seen, so all maps of a land are walked and fought alike.
//
//     <Node name="kilns">
//         <MapLook ambient="#9a94b0" fog="#b9a99a" haze="16 60" ground="#e0d0c0" swaps="rock:kiln flower,mushroom:"/>
//         <Node name="sun" turn="30 38 0"><Sun color="#ffc890"/></Node>       takes the place of the land's
//         <Node name="weather"><Particles movesWithNode="0" …/></Node>        goes with the camera
//     </Node>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class GopoolRes;
struct ResMapData;

class MapLook : public Component {
public:
    static void Describe(Class<MapLook>& c);
    // The look of the map's kind, or else of its chapter; empty when the land stays as it is. The caller unloads it.
    static Ref<GopoolRes> PutOn(const ResMapData& map);

    void Frame() override;

private:
    void DressAir() const;
    void DressGround(Node& land) const;
    void SwapProps(Node& land) const;

    Color ambient, fog;
    Vec2 haze{30, 90};  // units from the camera at which the fog begins and is complete
    Color ground;       // tints the land's own
    std::string floor;  // a material that is laid over it instead; the land's weather then stays away
    // "tree,pine:turret grass:" shows turrets for those props and their variants (tree_dead), and no grass. What is
    // swapped in should be about as wide at its foot, since it is the old prop that is walked round.
    std::string swaps;
};
