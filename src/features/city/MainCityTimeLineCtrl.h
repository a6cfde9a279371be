#pragma once
#include <array>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Routine.h"

class Animator;
class Camera;
class PostProcessValueChange;
class TimelineDirector;

// On the city's object "TimeLine": its cutscenes and set pieces. They load with the city.
class MainCityTimeLineCtrl final : public Component {
 public:
  static inline Handle<MainCityTimeLineCtrl> Instance;  // absent outside of the city and the guild camp

  Handle<SceneObject> giantObj, wallObj, WorladTree;
  Handle<Animator> tree;                                  // under which the hero sleeps
  Handle<SceneObject> Book_obj;                           // from which the levels are chosen
  Handle<SceneObject> Book_timeline, BookShot_timeline;   // it opens: the first time, and later
  std::array<Handle<SceneObject>, 10> FragmentTimelines;  // by area, from 1
  Handle<SceneObject> goldcoinArea;
  Handle<Animator> blackAnimated_Gold_eff;      // the chest of the gold
  Handle<SceneObject> JieSuan_Boss_BaoZha_eff;  // it bursts
  Handle<SceneObject> GoldStack() const { return showCoin_; }

  // What the scene gives: parents, and places.
  Handle<SceneObject> worldMap, staticObj, goCoinBoxOpened, DrawCardTimeline, pos1;
  Handle<SceneObject> Cube_draw_card, npc02_Nerys_1_pf, QUASContainer_drawcard, Cylinder_draw_card, fogs_Draw_card,
      DrawTimeLineParent;

  // Where soul cores are drawn.
  Handle<TimelineDirector> DarwCardTimePart_1, DarwCardTimePart_2, DarwCardTimeEffect_1, DarwCardTimeEffect_2;
  Handle<SceneObject> DrawPart01, DrawPart02, DrawPart03, DrawCamera01;
  Handle<PostProcessValueChange> postChange;
  Handle<SceneObject> WhiteHoleShow, BlackHoleShow, StoneFlow;
  Handle<Camera> DrawCamera;

  // They end when everything is there. What can't be loaded is logged and holds up nobody.
  Routine Load();
  Routine LoadDrawCard();          // only what the guild camp shares with the city
  void LoadGoldCoin(int32 index);  // the heap, 0 to 5, unless it is there

  void Awake() override { Instance = this; }
  void Fields(FieldList& f) override;

 private:
  using Placed = Action<Handle<SceneObject>>;
  void Fetch(const std::string& path, Handle<SceneObject> parent, Placed placed);  // absent: there is none
  void PlaceProp(const std::string& path, Handle<SceneObject> parent, Placed placed);
  void PlaceAreas();
  void PlaceProps();
  void PlaceDrawCard();
  void TakeDrawCard(Handle<SceneObject> scene);
  void TakeGold(Handle<SceneObject> gold);

  int32 propsToCome_ = 0, drawCardToCome_ = 0;
  Handle<SceneObject> showCoin_;
  int32 heap_ = -1;
};
