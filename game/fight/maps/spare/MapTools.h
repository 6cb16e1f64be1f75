#pragma once
// Components for whoever builds a map. They are put on nodes of a scene or called by scripts; no system needs them.
#include <memory>

#include "engine/base/Rec.h"
#include "engine/draw/Sprite.h"
#include "game/core/framework/Singleton.h"

class Camera;

struct PathItem {  // a cell of a grid
    int x = 0, y = 0;
    Rec<PathItem> parent;
    float F = 0, G = 0, H = 0;  // the sum, the step that led here, the estimate of the rest
    bool enable = false;        // walkable
};

// The costs of a search on a grid. It does not search: roles walk on the navigation mesh.
class AStarPathFinding : public Component {
public:
    static void Describe(Class<AStarPathFinding>& c);
    void Find() { open_lst.Add(begin_pos); }
    static void CalculateG(const PathItem& cur, PathItem& next);
    void CalculateH(PathItem& cur) const;
    static void CalculateF(PathItem& cur) { cur.F = cur.G + cur.H; }

    Rec<PathItem> begin_pos, end_pos;
    List<Rec<PathItem>> gridMap, open_lst, close_lst;
};

// Moves an orthographic camera after a node, or after the one tagged "Player".
class CameraFollow : public TUSingleton<CameraFollow> {
public:
    static void Describe(Class<CameraFollow>& c);
    void Created() override;
    void Frame() override;

    Ref<Node> follower;
    float speed = 5;
    Ref<Camera> theCamera;
    float height = 0, width = 0;  // half of what the camera sees
};

// The tiles of a flat map, row by row.
class MapCfg : public Component {
public:
    static void Describe(Class<MapCfg>& c);
    int Count() const { return spriteContainsCfg.Count(); }
    std::shared_ptr<Sprite> operator[](int index) const;  // null outside the list
    void AddSprite(std::string path);
    void SetSprites(std::string paths);  // with blanks between them, as a template lists them

    float mapDistance = 0;
    List<std::shared_ptr<Sprite>> spriteContainsCfg;

private:
    std::string spritePaths;  // as SetSprites takes them
};

// Lays those tiles out to the right and downwards.
class MapRoot : public Component {
public:
    static void Describe(Class<MapRoot>& c);
    void SpreadMaps();  // tiles that it made before are used again
    void Delete();

    Ref<Node> mapParent, objMap;  // the second carries the MapCfg
    int colume = 4;               // tiles in a row
    List<Ref<Node>> mapRenders;
};

// Lays out a land as a grid of copies of one plot.
class MapGenerator : public Component {
public:
    static void Describe(Class<MapGenerator>& c);
    Ref<Node> plot;
    int mapSizeX = 10, mapSizeY = 10;
    float plotSpacing = 1;
    void Created() override;
};

// On the root of a layout.
class MapCheckTool : public Component {
public:
    static void Describe(Class<MapCheckTool>& c);
    void Start2();                       // leaves each child with its first collider
    Vec3 CheckRay(Vec3 position) const;  // where a placed node belongs above the ground there

    std::string layer;  // of the ground; without one, whatever lies below counts
};
