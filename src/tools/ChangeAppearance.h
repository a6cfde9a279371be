#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Map.h"

class SkinnedMeshRenderer;
class Texture;

// On a hero in a scene for looking at them: keys go through everything that there is to wear.
//
//   1 decals · 2 headwear left and right · 0 in the middle · 3 helmets · 4 tails · 5 weapons · 6 hair colours
//   7 waist · 8 pets · 9 back · Backspace destroys what isn't worn
class ChangeAppearance final : public Component {
 public:
  enum AppearanceType : int32 {
    helmet,
    leftHeadwear,
    rightHeadwear,
    centerHeadwear,
    hair,
    epaulte,
    back,
    leftHand,
    rightHand,
    leftFoot,
    rightFoot,
    leftWeapon,
    rightWeapon,
    tail,
    leftWaist,
    rightWaist,
    pet,
    kTypes
  };

  std::string path = "arts/character/prefab/equipment/$role03/", path2 = "Assets/" + path;  // in content; listed files
  std::array<Handle<SceneObject>, kTypes> slots;                                            // on the bones
  Handle<SkinnedMeshRenderer> blinderSMR, bodySMR, clothesSMR, faceSMR, hairSMR, veilSMR, decalSMR;
  std::vector<Handle<Texture>> decalTexArr;
  Handle<Texture> blackDecalTex;

  void LoadFileName();

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  using Names = std::vector<std::string>;

  void RecordCurrentAppearance();
  void Test_ChangeApperance();
  void Cycle(const Names& names, int32& pointer, AppearanceType type, const Names* others = nullptr,
             AppearanceType otherType = kTypes);
  void CycleDecal();
  void CycleHair();

  void LoadResource(const std::string& name, AppearanceType type);
  void Wear(AppearanceType type, const std::string& name, Handle<SceneObject> equip);
  void ShowOrHideLeftCenterHeadwear(AppearanceType type);
  void PutHeadwearOnHelmet(AppearanceType type);
  void RevertToSimpleAppearance(AppearanceType type);
  void PutDecal(Handle<Texture> decal);
  void ShowHair();
  void SaveApperance();
  Handle<SceneObject> Worn(AppearanceType type) const;

  Map<std::string, Handle<SceneObject>> Name2GODict;  // every part that has been loaded
  Map<AppearanceType, Handle<SceneObject>> currentAppearance;
  Names weapon1Name, epauletName, headwearLeftName, headwearRightName, headwearCenterName, helmetName, tailName,
      petName, waistLeftName, waistRightName, backName;
  int32 weapon1Pointer = 0, headwearPointer = 0, headwearCenterPointer = 0, helmetPointer = 0, tailPointer = 0,
        petPointer = 0, waistPointer = 0, backPointer = 0, decalPointer = 0, hairColorPointer = 0;
  float cd = 0;  // s until keys count again
};
