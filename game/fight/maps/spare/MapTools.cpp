/*
 * Separate helpers for building maps: step costs on a grid, a camera that trails a node, two ways
 * of laying out pieces, and tidying and grounding for a layout. The tile helpers work as a pair:
 * MapCfg turns a list of paths into sprites, and MapRoot::SpreadMaps reads them through objMap and
 * gives each a node. The path costs rest on begin_pos and end_pos, which the caller sets before
 * using them.
 */
#include "game/fight/maps/spare/MapTools.h"

#include <sstream>

#include "engine/draw/Camera.h"
#include "engine/draw/Flats.h"
#include "engine/world/Collider.h"
#include "game/core/resources/ResMgr.h"
#include "game/fight/maps/placed/Plant2D.h"

namespace {
constexpr float diagonal = 1.4f, tileSide = 10.24f, rayAbove = 5, rayLength = 100;
}  // namespace

DESCRIBED(AStarPathFinding);
void AStarPathFinding::Describe(Class<AStarPathFinding>& c) {
    c.base<Component>().method("Find", &AStarPathFinding::Find);
}

// Meant for neighbouring cells: from (0,0) a step to (0,1) costs 1 and one to (1,1) costs 1.4.
void AStarPathFinding::CalculateG(const PathItem& cur, PathItem& next) {
    const float dx = float(std::abs(next.x - cur.x)), dy = float(std::abs(next.y - cur.y));
    next.G = dx == 0 || dy == 0 ? dx + dy : dx * diagonal;
}

// Counts steps along the axes only: from (1,2) to an end at (4,6) it gives 3 + 4 = 7. end_pos is
// read without a test, so it must be set first.
void AStarPathFinding::CalculateH(PathItem& cur) const {
    cur.H = float(std::abs(cur.x - end_pos->x) + std::abs(cur.y - end_pos->y));
}

// ---- Following

DESCRIBED(CameraFollow);
void CameraFollow::Describe(Class<CameraFollow>& c) {
    c.base<Component>().field("follower", &CameraFollow::follower).field("speed", &CameraFollow::speed);
}

void CameraFollow::Created() {
    TUSingleton::Created();
    theCamera = GetNode().Get<Camera>();
    if (!theCamera) return;
    const Vec2 screen = theCamera->GetTargetSize();
    height = theCamera->size;
    // The camera's size is half its height, so the screen's proportions give the other half: size
    // 5 on a 1920 by 1080 target makes about 8.9.
    width = height * screen.x / screen.y;
}

void CameraFollow::Frame() {
    // Worked out before the search below, so in the frame that finds a follower the share is still
    // 1 and the camera jumps to it. After that it glides: speed 5 and a frame of 0.02 seconds
    // cover a tenth of the gap. The clamp keeps a long frame from overshooting.
    const float share = follower ? std::clamp(speed * float(Clock::Delta()), 0.0f, 1.0f) : 1;
    if (!follower) follower = Scenes::FindByTag("Player");
    if (follower) GetNode().SetPosition(glm::mix(GetNode().GetPosition(), follower->GetPosition(), share));
}

// ---- Tiles

DESCRIBED(MapCfg);
void MapCfg::Describe(Class<MapCfg>& c) {
    c.base<Component>()
        .field("mapDistance", &MapCfg::mapDistance)
        .property(
            "spriteContainsCfg", [](MapCfg& tiles) { return tiles.spritePaths; }, &MapCfg::SetSprites)
        .readOnly("Count", &MapCfg::Count)
        .method("AddSprite", &MapCfg::AddSprite);
}

std::shared_ptr<Sprite> MapCfg::operator[](int index) const {
    return index >= 0 && index < Count() ? spriteContainsCfg[std::size_t(index)] : nullptr;
}

// The path is kept beside the sprite so that the spriteContainsCfg property reads back as a list
// SetSprites can take. A path must therefore hold no blanks, or it would come back as two.
void MapCfg::AddSprite(std::string path) {
    spriteContainsCfg.Add(ResMgr::LoadAsset<Sprite>(path));
    spritePaths += (spritePaths.empty() ? "" : " ") + path;
}

// Takes its own copy of the text, since spritePaths is cleared before the words are read. Repeated
// blanks add no empty entries.
void MapCfg::SetSprites(std::string paths) {
    spriteContainsCfg.clear();
    spritePaths.clear();
    std::istringstream words(paths);
    for (std::string path; words >> path;) AddSprite(path);
}

DESCRIBED(MapRoot);
void MapRoot::Describe(Class<MapRoot>& c) {
    c.base<Component>()
        .field("mapParent", &MapRoot::mapParent)
        .field("objMap", &MapRoot::objMap)
        .field("colume", &MapRoot::colume)
        .method("SpreadMaps", &MapRoot::SpreadMaps)
        .method("Delete", &MapRoot::Delete);
}

void MapRoot::SpreadMaps() {
    const MapCfg* tiles = objMap ? objMap->Get<MapCfg>() : nullptr;
    if (!tiles) return Log::Error("MapRoot上没有挂载objMap!!");
    for (int index = 0; index < tiles->Count(); ++index) {
        // With 4 tiles in a row, index 5 falls in column 1, row 1, and its tile goes to (10.24,
        // -10.24, 0). A colume of zero or less counts as 1, which avoids a division by zero.
        const int column = index % std::max(colume, 1), row = index / std::max(colume, 1);
        // The list grows by one slot at a time, and before the reference below is taken, as
        // growing it later could leave that reference dangling.
        if (index == mapRenders.Count()) mapRenders.Add(nullptr);
        Ref<Node>& tile = mapRenders[std::size_t(index)];
        if (!tile) tile = Node::Create("");
        tile->SetName(Format("map{0},{1}", column, row));
        tile->SetParent(mapParent.Get(), false);
        tile->SetLocalPosition(Vec3(column, -row, 0) * tileSide);
        SpriteView& picture = *tile->GetOrAdd<SpriteView>();
        picture.size = Vec2(tileSide);
        picture.SetSprite((*tiles)[index]);
    }
}

void MapRoot::Delete() {
    for (const Ref<Node>& tile : std::exchange(mapRenders, {}))
        if (tile) tile->Destroy();
    // Goes beyond the tiles listed here: whatever else hangs below mapParent is destroyed too.
    if (mapParent) mapParent->DestroyChildren();
}

DESCRIBED(MapGenerator);
void MapGenerator::Describe(Class<MapGenerator>& c) {
    c.base<Component>()
        .field("plot", &MapGenerator::plot)
        .field("mapSizeX", &MapGenerator::mapSizeX)
        .field("mapSizeY", &MapGenerator::mapSizeY)
        .field("plotSpacing", &MapGenerator::plotSpacing);
}

void MapGenerator::Created() {
    if (!plot) return;
    for (int i = 0; i < mapSizeX; ++i) {
        for (int j = 0; j < mapSizeY; ++j) {
            Node* copy = plot->Copy();
            // The grid starts at this node and grows along x and z: with a spacing of 1.5, copy
            // i=2, j=3 stands at an offset of (3, 0, 4.5).
            copy->SetPosition(GetNode().GetPosition() + Vec3(i, 0, j) * plotSpacing);
            copy->SetEuler(Vec3(0));
            // Lets a hidden plot serve as the pattern.
            copy->Show(true);
        }
    }
}

// ---- Checking a layout

DESCRIBED(MapCheckTool);
void MapCheckTool::Describe(Class<MapCheckTool>& c) {
    c.base<Component>()
        .field("layer", &MapCheckTool::layer)
        .method("Start2", &MapCheckTool::Start2)
        .method("CheckRay", &MapCheckTool::CheckRay);
}

void MapCheckTool::Start2() {
    for (const Node* child : GetNode().GetChildren()) {
        const std::vector<Collider*> colliders = child->GetAllBelow<Collider>();
        // Starts at 1 to spare the first collider. The list was gathered beforehand, so destroying
        // does not disturb the walk.
        for (std::size_t index = 1; index < colliders.size(); ++index) colliders[index]->Destroy();
    }
}

// The ray starts 5 above the position and is 100 long, so it reaches 95 below it. For a position
// at height 0 over ground at 2, the answer has height 2.5. Where nothing is hit, the position
// comes back unchanged, without the half unit.
Vec3 MapCheckTool::CheckRay(Vec3 position) const {
    const std::uint32_t mask = layer.empty() ? ~0u : Scenes::GetLayerMask({layer});
    RayHit ground;
    if (!Rays::Cast(position + Vec3(0, rayAbove, 0), {0, -1, 0}, rayLength, mask, &ground)) return position;
    return ground.point + Vec3(0, Plant2D::aboveGround, 0);
}
