#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class BuffItemCtrl;
class EnduranceView;
class EnduranceView4Boss;
class EntityBase;
class Grid;
class Label;
class MechanismBuffView;
class Slider;
class Sprite;
class ToughnessView;
class Tween;
class UnitBaseInfo;

enum class HPBarSignType : int32 { None, Attack, Weak };  // the higher covers the lower

// The bar over a fighter's head, or that of a boss at the top of the screen. Its views drive the endurance gauges.
class MonsterHpBarUI final : public Component {
 public:
  Handle<Slider> slider;
  Handle<Label> EntryNameLab;  // affixes
  Handle<Sprite> jobSpr;
  Handle<SceneObject> content;  // all that is seen
  Handle<MechanismBuffView> MechanismBuff;
  // Over a head
  Handle<Label> spNameNoraml;
  Handle<Slider> slNormalHpChange;  // follows behind the health
  Handle<EnduranceView> CurEnduranceView;
  Handle<ToughnessView> toughnessView;
  Handle<SceneObject> weakSign, attackSign;
  // Of a boss
  Handle<SceneObject> place;                    // another shape of the display moves it
  Handle<SceneObject> bossName, ForeLightBoss;  // the light stands at the end of the health
  Handle<Label> spNameBoss, spTitleBoss;
  Handle<Slider> slHpChangeBoss;
  Handle<Sprite> spFore;
  Handle<SceneObject> EntryNameTemplate;
  Handle<Grid> EntryGrid;
  Handle<EnduranceView4Boss> CurEnduranceView4Boss;

  void Init(Handle<SceneObject> obj, Handle<UnitBaseInfo> p, bool flag, Action<int32, int32> onStaggerHandler,
            Action<std::string> onStaggerExitHandler);
  bool IsBoss = false;
  Handle<SceneObject> Monster() const { return monster; }

  void SetEntryNameAndTag();
  void SetName(const std::string& name);
  void SetSign(HPBarSignType type, bool show);
  void UpdateBuffPic(bool state, Handle<SceneObject> buff_pic);
  void EnableHpbar(bool enable);
  Handle<MechanismBuffView> AddMechanismBuffViewBar(Handle<EntityBase> entity, Handle<BuffItemCtrl> buffCtrl,
                                                    int32 buffType);

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  // Shows how much has just been lost: it shrinks within 0.8 s.
  struct Trail {
    float cur = 1, temp = 0, remaining = 0;
    bool Follow(float share);  // says whether a loss begins
    float Length() const { return cur + temp * remaining; }
  };

  void InitBoss(Action<int32, int32> onStagger, Action<std::string> onStaggerExit);
  void InitNormal(Action<std::string> onStaggerExit);
  void SetTeambattleMonsterEntry(int32 count);
  void ShowTag();
  void UpdateNormal();
  void UpdateBoss();
  bool IsChosenBoss() const;
  bool BossIsSeen() const;
  void SetSlideIsShow(bool show);
  Handle<SceneObject> Sign(HPBarSignType type) const;

  // ---- Its place above the head (MonsterHpBarPlaces.cpp)
  float Top() const;  // how far it reaches above its middle
  float HalfWidth() const;
  bool SharesName(const MonsterHpBarUI& other) const;
  void MakeRoom();
  bool IsNamedAbove() const;
  bool IsBelow(Handle<SceneObject> thing, Vector2 halfOfThing, float lift = 0) const;
  Vector3 WayTo(const SceneObject& thing) const;
  Handle<SceneObject> CardsAbove() const;
  void EvadeCards();
  bool IsCovered() const;

  Handle<SceneObject> monster;
  Handle<UnitBaseInfo> pro;
  Vector3 OffSet{0.116f, 2.3f, 0.162f};  // of the head
  bool isBound_ = false;                 // to a fighter
  bool isHostileHero_ = false;
  bool slideIsShow = false;
  HPBarSignType curSignType = HPBarSignType::None;
  std::vector<Handle<Tween>> tweenBossBeHits;
  float nowShowTime = 0;  // s since the health has changed
  int32 lastHp = -1;
  float steady_ = 0;           // s for which the name stays as it is
  std::optional<float> lift_;  // above its head, while it shows
  Trail trail_;
};
