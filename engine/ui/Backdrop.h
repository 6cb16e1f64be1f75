#pragma once
// Put beside an image whose picture has no holes: <Image sprite="ground" fill="0"><Backdrop/></Image>. While it fills
// the screen and is not faded, the world and the canvases below it are not drawn; a bar that fills the screen's lower
// end spares that part of the world.
#include "engine/scene/Component.h"

class Backdrop : public Component {
public:
    static void Describe(Class<Backdrop>& c);
};
