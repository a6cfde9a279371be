/*
 * Loads the city's set pieces and the place of the card draw, and hands out the copies through
 * public fields. The requests run side by side through Fetch, which copies a loaded asset below
 * its parent and calls back with the copy, or with nothing. Two counters rise before a request and
 * fall in its callback: Load waits until both are down, LoadDrawCard only for the second. A failed
 * load lowers its counter too, so the wait still ends. The gold heap and one effect are requested
 * without being counted.
 */
#include "features/city/MainCityTimeLineCtrl.h"

#include "app/AppGlobal.h"
#include "content/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/timeline/TimelineDirector.h"
#include "fx/post/DepthAndColorRT.h"
#include "fx/post/PostProcessValueChange.h"
#include "net/NetDataMgr.h"

namespace {

const std::string kPlays = "arts/character/timeline/$city_scene/";
const std::string kCity = "arts/scenes/scenefiles/city01_greyhall_library/";

void LogMissing(const std::string& what) { Console::Error(what + " could not be loaded"); }

}  // namespace

// All of these are Optional, since a scene may give only some of them; Fetch uses this component's
// own object where a parent is absent.
void MainCityTimeLineCtrl::Fields(FieldList& f) {
  f("worldMap", worldMap, Optional)("staticObj", staticObj, Optional)("goCoinBoxOpened", goCoinBoxOpened, Optional);
  f("DrawCardTimeline", DrawCardTimeline, Optional)("pos1", pos1, Optional)("Cube_draw_card", Cube_draw_card, Optional);
  f("npc02_Nerys_1_pf", npc02_Nerys_1_pf, Optional)("QUASContainer_drawcard", QUASContainer_drawcard, Optional);
  f("Cylinder_draw_card", Cylinder_draw_card, Optional)("fogs_Draw_card", fogs_Draw_card, Optional);
  f("DrawTimeLineParent", DrawTimeLineParent, Optional);
}

Routine MainCityTimeLineCtrl::Load() {
  PlaceAreas();
  PlaceProps();
  PlaceDrawCard();
  // The three calls above only start requests. The fields they fill can be relied on after this
  // wait, not before.
  AWAIT(Until([this] { return propsToCome_ < 1 && drawCardToCome_ < 1; }));
}

Routine MainCityTimeLineCtrl::LoadDrawCard() {
  PlaceDrawCard();
  AWAIT(Until([this] { return drawCardToCome_ < 1; }));
}

void MainCityTimeLineCtrl::Fetch(const std::string& path, Handle<SceneObject> parent, Placed placed) {
  // Replaced before the lambda below copies it, so the callback sees the same parent as the
  // request.
  if (!parent) parent = object;
  ResourceManager::Instance()->LoadResource(
      path, ResLoadDelegate(this, [=](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto asset = loaded.As<SceneObject>();
        if (!asset) LogMissing(path);
        // The parent is tested again because it can go while the asset loads. The callback runs in
        // both cases, with an empty handle for a failure, and the counters depend on that.
        Guard("a piece of the city", [&] { placed(asset && parent ? asset->Copy(parent) : nullptr); });
      }));
}

// An empty object stands in for what is missing.
void MainCityTimeLineCtrl::PlaceProp(const std::string& path, Handle<SceneObject> parent, Placed placed) {
  // Raised before the request, so that Load can't find the counter at zero while this prop is
  // still to come.
  propsToCome_++;
  Fetch(path, parent, [this, parent, placed](Handle<SceneObject> prop) {
    // Lowered before the callback runs, so nothing that goes wrong in there can hold up Load.
    propsToCome_--;
    placed(prop ? prop : SceneObject::Create("missing", parent ? parent : object));
  });
}

// ---- Areas: each brings a cutscene and what stands there afterwards

void MainCityTimeLineCtrl::PlaceAreas() {
  auto store = Store();
  FragmentTimelines = {};
  for (int32 area = 1; area <= static_cast<int32>(FragmentTimelines.size()); area++) {
    // Areas that are neither active nor unlocked keep the empty handle set above, so readers have
    // to test for it.
    if (!store->AreaIsActive(area) && !store->AreaIsUnlock(area)) continue;
    // Counted here because this goes past PlaceProp: a missing cutscene shall leave its handle
    // empty rather than hold an empty object.
    propsToCome_++;
    Fetch(kPlays + "S_City01_Grey_Library_Stage_FragmentTimeline0" + std::to_string(area) + ".prefab", object,
          [this, area](Handle<SceneObject> play) {
            propsToCome_--;
            if (!play) return;
            play->SetActive(false);
            // Areas count from 1 and the array from 0: area 3 loads the asset ending in 03 and is
            // stored at index 2.
            FragmentTimelines[static_cast<size_t>(area) - 1] = play;
          });
  }
}

// ---- Props

void MainCityTimeLineCtrl::PlaceProps() {
  using Field = Handle<SceneObject> MainCityTimeLineCtrl::*;
  struct Prop {
    std::string path;
    // A pointer to the member to fill, which lets one loop serve different fields.
    Field field;
    Handle<SceneObject> parent;
    std::optional<Vector3> position;  // absent: as in the asset
    bool isShown = true;
  };
  using This = MainCityTimeLineCtrl;
  const Prop props[] = {
      {kPlays + "library_book/S_City01_Grey_Library_Book_timeline.prefab", &This::Book_timeline, object, std::nullopt,
       false},
      {kPlays + "library_book/S_City01_Grey_Library_Book_timeline_shot.prefab", &This::BookShot_timeline, object,
       std::nullopt, false},
      {kCity + "$prefab/S_City01_Grey_Library_Giant.prefab", &This::giantObj, staticObj, Vector3{0, 1, 0}},
      {kCity + "$prefab_world/Tree.prefab", &This::WorladTree, worldMap, Vector3::zero},
      {kCity + "$prefab/S_City01_Grey_Library_Book.prefab", &This::Book_obj, staticObj, Vector3{0, -0.3f, 0}},
      {kCity + "$prefab/S_City01_Grey_Library_wall.prefab", &This::wallObj, staticObj, std::nullopt},
  };
  // The lambda copies its row, because the table is local and the callback can run after this
  // method has returned.
  for (auto& prop : props)
    PlaceProp(prop.path, prop.parent, [this, prop](Handle<SceneObject> placed) {
      this->*prop.field = placed;
      // A zero position isn't the same as none: WorladTree moves to the origin of its parent,
      // while wallObj stays where its asset has it.
      if (prop.position) placed->localPosition = *prop.position;
      placed->SetActive(prop.isShown);
    });
  PlaceProp(kCity + "$prefab/S_City01_Grey_Library_wealth_goldcoin.prefab", staticObj, On<&This::TakeGold>(this));
  PlaceProp("arts/character/prefab/npc/$item01_hugtree/item01_Hugtree_pf.prefab", staticObj,
            [this](Handle<SceneObject> placed) {
              placed->name = "item01_Hugtree_pf";
              placed->localPosition = {-2.29f, 0.11f, 4.6f};
              placed->SetLocalEulerAngles({0, 180, 0});
              placed->localScale = Vector3::one * 1.011f;
              tree = placed->GetOrAdd<Animator>();
            });
  // Nobody waits for this one.
  Fetch("arts/effect/3d_prefeb/scene/$common/S_City01_Grey_Library_RS_eff.prefab", object,
        [](Handle<SceneObject> effect) {
          if (effect) effect->SetPosition(Vector3::zero);
        });
}

void MainCityTimeLineCtrl::TakeGold(Handle<SceneObject> gold) {
  goldcoinArea = gold;
  gold->SetActive(false);
  auto chest = gold->Find("Chest_BlackAnimated_Gold_eff");
  if (!chest) return;
  blackAnimated_Gold_eff = chest->Get<Animator>();
  JieSuan_Boss_BaoZha_eff = chest->Find("JieSuan_Boss_BaoZha_eff");
  chest->SetActive(false);
}

void MainCityTimeLineCtrl::LoadGoldCoin(int32 index) {
  // The new index is stored at the request, not on arrival, so asking twice for the same heap
  // loads it once. It starts at -1, which lets heap 0 load the first time.
  if (std::exchange(heap_, index) == index) return;
  Fetch(kCity + "$prefab/S_City01_Grey_Library_wealth_goldcoin_A0" + std::to_string(index) + ".prefab", goldcoinArea,
        [this](Handle<SceneObject> coins) {
          if (!coins) return;
          // The old heap goes only once the new one is there; after a failed load it stays.
          if (showCoin_) Destroy(showCoin_);
          showCoin_ = coins;
        });
}

// ---- The place where soul cores are drawn

void MainCityTimeLineCtrl::PlaceDrawCard() {
  const std::string folder = kCity + "$prefab_draw card/";
  auto place = [&](const std::string& path, Handle<SceneObject> parent, Placed placed) {
    drawCardToCome_++;
    Fetch(folder + path, parent, [this, placed](Handle<SceneObject> piece) {
      drawCardToCome_--;
      if (piece && placed) placed(piece);
    });
  };
  place("fogs draw card/Fogs Draw card.prefab", fogs_Draw_card,
        [](Handle<SceneObject> fogs) { fogs->localPosition = Vector3::zero; });
  place("Cylinder_draw card.prefab", Cylinder_draw_card, nullptr);
  place("QUASContainer_drawcard.prefab", QUASContainer_drawcard, nullptr);
  place("npc02_Nerys_1_pf.prefab", npc02_Nerys_1_pf, [](Handle<SceneObject> nerys) {
    nerys->SetActive(true);
    // Only in the guild camp is the light probe setting of the skin changed; elsewhere it stays as
    // in the asset.
    if (AppGlobal::nLevelID != AppGlobal::GuildCampId) return;
    auto body = nerys->Find("npc02_Nerys_01");
    if (auto skin = body ? body->Get<SkinnedMeshRenderer>() : nullptr) skin->lightProbeUsage = 0;
  });
  place("Cube_draw card.prefab", Cube_draw_card, nullptr);
  place("$Eff_drawCard/timeline_drawcard.prefab", DrawTimeLineParent, On<&MainCityTimeLineCtrl::TakeDrawCard>(this));
}

void MainCityTimeLineCtrl::TakeDrawCard(Handle<SceneObject> scene) {
  // The names are paths inside the prefab, spaces included, so they must change together with it.
  // A slash leads one level further down.
  auto director = [&](const char* name) { return scene->Find(name)->Get<TimelineDirector>(); };
  DarwCardTimePart_1 = director("timeline_drawcard _1");
  DarwCardTimePart_2 = director("timeline_drawcard _2");
  DarwCardTimeEffect_1 = director("timeline_drawcard _3");
  DarwCardTimeEffect_2 = director("timeline_drawcard _4");
  DrawPart01 = scene->Find("DrawPanel_Part_01_pf");
  DrawPart02 = scene->Find("DrawPanel_Part_02_pf");
  DrawPart03 = scene->Find("DrawPanel_Part_03_pf");
  DrawCamera01 = scene->Find("DrawPanel_Part_01_pf/CameraShake/Main Camera_P1");
  DrawCamera = DrawCamera01->Get<Camera>();
  postChange = scene->Find("timeline_drawcard _1/Post-process Volume Profile_draw")->Get<PostProcessValueChange>();
  WhiteHoleShow = scene->Find("DrawPanel_WhiteHole_eff");
  BlackHoleShow = scene->Find("DrawPanel_BlackHole_eff");
  StoneFlow = scene->Find("DrawPanel_Part_01_pf/DrawCard_Wait_eff");
  if (!DepthAndColorRT::IsInUse()) return;
  // The first part isn't among these, and a part without a camera is passed over.
  for (auto& part : {DrawPart02, DrawPart03})
    if (auto camera = part->GetBelow<Camera>(true)) camera->object->Add<DepthAndColorRT>();
}
