// PENDING(roles): delete once bars, camera and spawns have their bodies. Until then these let the program start.
extern "C" {
[[gnu::weak]] void *_ZTI10Resource2D[8], *_ZTI12CameraMotion[8], *_ZTI9BaseBar2D[8], *_ZTI9HeadBar2D[8];
[[gnu::weak]] void *_ZTI9Monster2D[8], *_ZTV9BaseBar2D[32], *_ZTV9HeadBar2D[32], *_ZTI7MapData[8], *_ZTI7Plant2D[8];
[[gnu::weak]] void *_ZTI11SceneLoader[8], *_ZTV11SceneLoader[64], *_ZTI12BattleCourse[8], *_ZTI12AdController[8];
[[gnu::weak]] void _ZN9BaseBar2D9ClearPoolEv() {}
[[gnu::weak]] void _ZN9BaseBar2D8InitNameE3RefI4NodeERKNSt7__cxx1112basic_stringIcSt11char_traitsIcESaIcEEE() {}
}
