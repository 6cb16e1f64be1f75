#pragma once
// Dresses a figure in parts that are merged into one mesh with one picture, so that it stays a single draw call.
#include <memory>

#include "engine/base/Rec.h"
#include "engine/scene/Describe.h"

class Model;
class ModelView;
class Texture;

class ClothCombine : public Component {
public:
    static void Describe(Class<ClothCombine>& c);
    Ref<Node> target;  // whose model is dressed; its own node when empty
    Ref<Node> obi;     // shown only with the robe

    void BuildCloth(const List<int>& ids);  // resources; a missing one is left out
    void Clean();                           // undresses it
    static int get2Pow(int value);          // the next power of two above it, from 2 to 1024

private:
    ModelView* GetView() const;
    std::shared_ptr<Model> bare;  // the figure before it was dressed
    std::shared_ptr<Texture> barePicture;
};
