#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

class Atlas;
class HudTextScreen;
class HUDText;

// Numbers and short texts that rise above whom they concern, during fights. Kind of damage: a number of HurtType.
class HudTextManager final : public BehaviorSingleton<HudTextManager> {
 public:
  void Init();  // with each fight's panel
  static void CloseManager();

  void AddHud(Handle<SceneObject> target, const std::string& text);
  void AddPuGongHud(Handle<SceneObject> target, int32 value, int32 skillType);  // damage dealt
  void AddBaoJiHud(Handle<SceneObject> target, int32 value, int32 skillType);   // critical
  void AddOthersHud(Handle<SceneObject> target, int32 value);                   // dealt by somebody else
  void AddBeiDongHud(Handle<SceneObject> /*target*/, int32 /*value*/) {}        // the hero's own is not told
  void AddImmuneHud(Handle<SceneObject> target, int32 skillType);
  void AddHpHud(Handle<SceneObject> target, int32 value);
  void AddMpHud(Handle<SceneObject> target, int32 value);
  void AddCoinHud(Handle<SceneObject> target, int32 value);

  Handle<Atlas> buffals;  // elements
  Handle<Atlas> immuneAtlas;
  std::string immuneSpriteName;

 private:
  struct HUDITEM {
    Handle<SceneObject> target;
    Handle<HUDText> hudText;
  };
  // What serves one kind of text: a widget for each target.
  struct Kind {
    Handle<HUDText> prefab;
    std::vector<HUDITEM> items;
  };

  void TakeTemplates();
  void FindImmunePicture();
  Handle<HUDText> WidgetFor(Kind& kind, Handle<SceneObject> target);
  void DoCommonHud(Kind& kind, Handle<SceneObject> target, const std::string& text, int32 skillType = 1,
                   bool isCrit = false);

  Handle<HudTextScreen> root;
  Kind hudText, hudPugong, hudBaoji, hudOthers, hudHp, hudMp, hudCoin, hudImmnue;
};
