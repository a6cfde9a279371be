/*
 * Lets keys dress a figure in a viewer scene. At the start the prefab names in a folder are sorted
 * into lists by kind, and what already hangs on the slots is noted. Each key steps a pointer
 * through its list; the chosen part is loaded once, kept by name and then shown or hidden. What is
 * taken off stays recorded as the current part of its kind, so code that needs to know whether it
 * is visible has to ask for that as well. Headwear moves between the figure's slots and the hang
 * points of a helmet.
 */
#include "tools/ChangeAppearance.h"

#include <algorithm>
#include <filesystem>

#include "content/ResourceManager.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "ui/SmallWords.h"

// In the order of AppearanceType, whose values index both this and slots. The empty name is for
// epaulte, which has no field.
static constexpr const char* kPlaces[] = {
    "helmetSlot",      "leftHeadwearSlot", "rightHeadwearSlot", "centerHeadwearSlot", "hairSlot",      "",
    "backSlot",        "leftHandSlot",     "rightHandSlot",     "leftFootSlot",       "rightFootSlot", "leftWeaponSlot",
    "rightWeaponSlot", "tailSlot",         "leftWaistSlot",     "rightWaistSlot",     "petSlot"};

// Makes one key out of file and object names: "tail01.prefab" cut at '.' and "tail01(Clone)" cut
// at '(' both give "tail01". Without the end character the whole text stays.
static std::string NameOfPart(const std::string& text, char end) { return text.substr(0, text.find(end)); }

static void Put(Handle<SceneObject> part, Handle<SceneObject> slot) {
  // If either is missing, the part stays where it hangs.
  if (!part || !slot) return;
  part->SetParent(slot, false);
  part->ResetLocalPose();
}
static void Switch(Handle<SkinnedMeshRenderer> renderer, bool on) {
  if (renderer) renderer->SetEnabled(on);
}

struct HangPoints {
  Handle<SceneObject> left, right, center;
};
static void Find(const SceneObject& object, HangPoints& points) {
  for (auto* child : object.Children()) {
    // The search goes depth first and ends once all three are found. Until then a later match
    // replaces an earlier one of the same side.
    if (points.left && points.right && points.center) return;
    auto has = [&](const char* word) { return child->name.find(word) != std::string::npos; };
    if (has("headwear") && has("slot")) {
      // Capitals decide, and L is asked before R and C: a name that contains an L anywhere counts
      // as left.
      if (has("L"))
        points.left = child;
      else if (has("R"))
        points.right = child;
      else if (has("C"))
        points.center = child;
    }
    Find(*child, points);
  }
}
static HangPoints GetHelmetHangPoints(Handle<SceneObject> helmet) {
  HangPoints points;
  if (helmet) Find(*helmet, points);
  return points;
}

void ChangeAppearance::Fields(FieldList& f) {
  f("path", path, Optional)("path2", path2, Optional);
  // The empty place has no name to be filed under and is passed over.
  for (size_t i = 0; i < slots.size(); i++)
    if (*kPlaces[i]) f(kPlaces[i], slots[i], Optional);
  f("blinderSMR", blinderSMR, Optional)("bodySMR", bodySMR, Optional)("clothesSMR", clothesSMR, Optional);
  f("faceSMR", faceSMR, Optional)("hairSMR", hairSMR, Optional)("veilSMR", veilSMR, Optional);
  f("decalSMR", decalSMR, Optional)("decalTexArr", decalTexArr, Optional)("blackDecalTex", blackDecalTex, Optional);
}

void ChangeAppearance::Start() {
  LoadFileName();
  RecordCurrentAppearance();
}

void ChangeAppearance::LoadFileName() {
  struct Rule {
    Names& list;
    const char *word, *side = "";
  };
  // The first rule that fits takes the file, so each lands in one list at most. An empty side is
  // found in every name and so asks for nothing.
  const Rule kRules[] = {{weapon1Name, "aw001"},
                         {weapon1Name, "aw002"},
                         {epauletName, "epaulet"},
                         {headwearLeftName, "headwear", "L"},
                         {headwearRightName, "headwear", "R"},
                         {headwearCenterName, "headwear", "C"},
                         {helmetName, "helmet"},
                         {tailName, "tail"},
                         {petName, "pet"},
                         {waistLeftName, "waist", "L"},
                         {waistRightName, "waist", "R"},
                         {backName, "back"}};
  std::error_code none;  // without the sources of the figures there is nothing to wear
  Names files;
  for (auto& file : std::filesystem::directory_iterator(path2, none))
    if (file.path().extension() == ".prefab") files.push_back(file.path().filename());
  // Folders are listed in no certain order. Sorted, the left and right lists run in step, and
  // Cycle can pair them by position.
  std::ranges::sort(files);
  for (auto& name : files) {
    auto rule = std::ranges::find_if(kRules, [&](auto& rule) {
      return name.find(rule.word) != std::string::npos && name.find(rule.side) != std::string::npos;
    });
    if (rule != std::end(kRules)) rule->list.push_back(name);
  }
}

void ChangeAppearance::RecordCurrentAppearance() {
  for (int32 type = 0; type < kTypes; type++) {
    auto slot = slots[static_cast<size_t>(type)];
    if (!slot || slot->ChildCount() == 0) continue;
    auto part = slot->Child(0);
    // Known by name from now on, so that choosing it again shows this object instead of loading a
    // second one.
    Name2GODict[NameOfPart(part->name, '(')] = part;
    currentAppearance[static_cast<AppearanceType>(type)] = part;
  }
}

// ---- Keys

void ChangeAppearance::Update() {
  constexpr float kPause = 0.3f;
  // The keys are asked for as held down, so without this pause one press would run through many
  // parts. The frame in which the time runs out still returns.
  if (cd > 0) {
    cd -= Time::deltaTime;
    return;
  }
  Test_ChangeApperance();
  cd = kPause;
}

void ChangeAppearance::Test_ChangeApperance() {
  constexpr int32 kBackspace = 8;
  // One key counts per turn; if several are held, the one asked first wins.
  if (Input::GetKey('1')) return CycleDecal();
  if (Input::GetKey('2'))
    return Cycle(headwearLeftName, headwearPointer, leftHeadwear, &headwearRightName, rightHeadwear);
  if (Input::GetKey('3')) return Cycle(helmetName, helmetPointer, helmet);
  if (Input::GetKey('4')) return Cycle(tailName, tailPointer, tail);
  if (Input::GetKey('5')) return Cycle(weapon1Name, weapon1Pointer, leftWeapon);
  if (Input::GetKey('6')) return CycleHair();
  if (Input::GetKey('7')) return Cycle(waistLeftName, waistPointer, leftWaist, &waistRightName, rightWaist);
  if (Input::GetKey('8')) return Cycle(petName, petPointer, pet);
  if (Input::GetKey('9')) return Cycle(backName, backPointer, back);
  if (Input::GetKey('0')) return Cycle(headwearCenterName, headwearCenterPointer, centerHeadwear);
  if (Input::GetKey(kBackspace)) SaveApperance();
}

// All parts of a kind, and then none.
void ChangeAppearance::Cycle(const Names& names, int32& pointer, AppearanceType type, const Names* others,
                             AppearanceType otherType) {
  if (names.empty()) return;
  // The pointer runs from 0 to the number of names, and that last value means none. With three
  // names the key shows 0, 1 and 2, then takes the part off, then begins again.
  const auto place = static_cast<size_t>(pointer);
  if (place < names.size()) {
    LoadResource(names[place], type);
    // If the other list is shorter, its side keeps what it wears.
    if (others && place < others->size()) LoadResource((*others)[place], otherType);
  } else {
    RevertToSimpleAppearance(type);
    if (others) RevertToSimpleAppearance(otherType);
  }
  pointer = static_cast<int32>((place + 1) % (names.size() + 1));
}

void ChangeAppearance::CycleDecal() {
  if (decalTexArr.empty()) return;
  const auto place = static_cast<size_t>(decalPointer);
  // The place after the last decal is blackDecalTex, which stands for no decal.
  PutDecal(place < decalTexArr.size() ? decalTexArr[place] : blackDecalTex);
  decalPointer = static_cast<int32>((place + 1) % (decalTexArr.size() + 1));
}

void ChangeAppearance::CycleHair() {
  constexpr Color kColors[] = {{0, 0, 0, 1}, {1, 0, 0, 1}, {0.5f, 0.5f, 0.5f, 1}, {0, 1, 1, 1},
                               {0, 1, 0, 1}, {1, 1, 1, 1}, {1, 0.92f, 0.016f, 1}, {1, 0, 1, 1}};
  if (!hairSMR) return;
  // Hair that a helmet or veil has switched off is first brought back; the colour changes from the
  // next press on.
  if (!hairSMR->IsActiveAndEnabled()) {
    Show(hairSMR, true);
    return ShowHair();
  }
  hairSMR->PropertyBlock().SetColor("_Color", kColors[hairColorPointer]);
  hairColorPointer = (hairColorPointer + 1) % static_cast<int32>(std::size(kColors));
}

void ChangeAppearance::PutDecal(Handle<Texture> decal) {
  if (decalSMR) decalSMR->PropertyBlock().SetTexture("_DecalTex", decal);
}

// ---- Wearing

void ChangeAppearance::LoadResource(const std::string& name, AppearanceType type) {
  const std::string part = NameOfPart(name, '.');
  // A part that was loaded before is only shown again, and stays on the slot or hang point where
  // it was.
  if (auto* known = Name2GODict.Find(part)) return Wear(type, part, *known);
  ResourceManager::Instance()->LoadResource(path + name,
                                            ResLoadDelegate(this, [this, type](auto, Handle<Object> loaded) {
                                              auto prefab = loaded.As<SceneObject>();
                                              // A failed load changes nothing on the figure,
                                              // though Cycle has moved its pointer on.
                                              if (!prefab) return;
                                              auto equip = prefab->Copy();
                                              const auto slot = slots[static_cast<size_t>(type)];
                                              slot ? Put(equip, slot) : equip->ResetLocalPose();
                                              // The object's name, cut at '(', has to equal the
                                              // file's name without extension, or LoadResource
                                              // won't find the part again.
                                              Wear(type, NameOfPart(equip->name, '('), equip);
                                            }));
}

void ChangeAppearance::Wear(AppearanceType type, const std::string& name, Handle<SceneObject> equip) {
  Name2GODict[name] = equip;
  // Hidden before the new one is shown, because both may be the same object, which must end up
  // visible.
  Show(Worn(type), false);
  currentAppearance[type] = equip;
  Show(equip, true);
  if (type == helmet)
    for (auto& hidden : {veilSMR, blinderSMR, faceSMR, hairSMR}) Switch(hidden, false);
  // These two look at what is worn, so they come after the new part has been recorded.
  ShowOrHideLeftCenterHeadwear(type);
  PutHeadwearOnHelmet(type);
}

Handle<SceneObject> ChangeAppearance::Worn(AppearanceType type) const { return currentAppearance.Or(type); }

void ChangeAppearance::ShowOrHideLeftCenterHeadwear(AppearanceType type) {
  // Headwear in the middle excludes both sides. Only the left one hides the middle in return,
  // since Cycle brings the right one along with it.
  if (type == centerHeadwear)
    for (auto side : {leftHeadwear, rightHeadwear}) Show(Worn(side), false);
  if (type == leftHeadwear) Show(Worn(centerHeadwear), false);
}

void ChangeAppearance::PutHeadwearOnHelmet(AppearanceType type) {
  auto worn = Worn(helmet);
  // Relies on helmet and the three kinds of headwear being the first four values. A helmet that
  // was taken off is still recorded, so it must also be visible before headwear goes onto it.
  if (type > centerHeadwear || !worn || (type != helmet && !worn->ActiveInHierarchy())) return;
  const HangPoints points = GetHelmetHangPoints(worn);
  if (type == helmet) {
    if (Worn(leftHeadwear) && points.left && points.right) {
      Put(Worn(leftHeadwear), points.left);
      Put(Worn(rightHeadwear), points.right);
    }
    return Put(Worn(centerHeadwear), points.center);
  }
  Put(Worn(type), type == leftHeadwear ? points.left : type == rightHeadwear ? points.right : points.center);
}

void ChangeAppearance::RevertToSimpleAppearance(AppearanceType type) {
  Show(Worn(type), false);
  if (type != helmet) return;
  Switch(veilSMR, true);
  // Where there is a veil, it comes back and the hair stays off; without one the hair returns.
  Switch(hairSMR, !veilSMR);
  Switch(blinderSMR, true);
  Switch(faceSMR, true);
  const HangPoints points = GetHelmetHangPoints(Worn(helmet));
  if (!Worn(leftHeadwear) || !points.left || !points.right) return;
  // Headwear on the helmet's hang points would vanish with it, so it goes back to the slots of the
  // figure.
  for (auto side : {leftHeadwear, rightHeadwear}) Put(Worn(side), slots[side]);
}

void ChangeAppearance::ShowHair() {
  // Taking off the helmet switches the veil on, so the veil and hair are set afterwards.
  RevertToSimpleAppearance(helmet);
  Switch(veilSMR, false);
  Switch(hairSMR, true);
}

void ChangeAppearance::SaveApperance() {
  auto clear = [](Handle<SceneObject> slot) {
    if (!slot) return;
    // Goes through a copy of the list, since destroying parts may change the one it came from.
    for (auto* part : std::vector(slot->Children()))
      if (!part->ActiveInHierarchy()) Destroy(Handle<SceneObject>(part));
  };
  for (auto& slot : slots) clear(slot);
  auto worn = Worn(helmet);
  // Below a hidden helmet everything counts as inactive, so clearing its hang points would destroy
  // the headwear that belongs to it.
  if (!worn || !worn->ActiveInHierarchy()) return;
  const HangPoints points = GetHelmetHangPoints(worn);
  if (!points.left || !points.right) return;
  clear(points.left);
  clear(points.right);
}
