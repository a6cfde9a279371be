#pragma once
#include "engine/ui/Widgets.h"

class Camera;
class LocalBloom;
class RenderTexture;
class SoulCoreAnimationControl;

// The place in a screen where a soul core's figure stands on its card.
class SoulCoreStage final : public Component {
 public:
  // By its row. It loads anew when another one is asked for, or another core of that row.
  void ShowFigure(int32 dataId, int32 coreId);
  void Clear();
  void ShowCherishEff(bool isCherish);
  void Turn();
  Handle<SceneObject> soulCore3D;

  static void StopCardSound();

  // The glow around it, on the display's camera; there may be none.
  static Handle<LocalBloom> Bloom();
  static void MoveBloom(Vector2 target, float seconds);

  Handle<SoulCoreAnimationControl> SoulCore3D;
  Handle<SceneObject> SoulCore3DParent, btnSoulCore3DTurn, btnSoulCore3DTurnIcon, cherishEffParent;
  Handle<Camera> camera3D;  // draws it into the texture
  Handle<TextureWidget> texture3d;
  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  struct Wanted {
    int32 dataId = 0, coreId = 0;
    bool operator==(const Wanted&) const = default;
  };
  void Load();
  void OnModelLoad(Handle<SceneObject> copyFrom, Wanted loaded);
  void MakeTexture();
  Wanted wanted_, shown_;
  bool isInCreate_ = false;
  Handle<RenderTexture> render_;
};
