#pragma once
#include "Forward.h"
#include "features/soulcores/SoulCoreItemControl.h"

struct SoulCoreItemVo;

// A soul core with its name and experience, before or after a growth.
class SoulCoreUpItem final : public Component {
 public:
  Handle<SoulCoreItemControl> soulCoreItem;
  Handle<Label> lbSoulCoreName, lbSoulCoreLv;
  Handle<Sprite> spSoulCoreExp;
  void Init(Shared<SoulCoreItemVo> core, Handle<Panel> panel);
  void Fields(FieldList& f) override {
    f("soulCoreItem", soulCoreItem)("lbSoulCoreName", lbSoulCoreName)("lbSoulCoreLv", lbSoulCoreLv);
    f("spSoulCoreExp", spSoulCoreExp);
  }
};

// Something that a star has opened.
class SoulCoreUnlockItem final : public Component {
 public:
  Handle<Label> unlockName;
  Handle<SceneObject> unlockSkill, unlockYoke, unlockStory;  // by its kind
  Handle<Sprite> unlockSkilIcon;
  void InitSkillUnlock(Ptr<Data::SoulcoreSkill> skill);
  void InitFusionUnlock(Ptr<Data::SkillHun> fused);
  void InitYokeUnlock();
  void InitStoryUnlock();
  void Fields(FieldList& f) override {
    f("unlockName", unlockName)("unlockSkill", unlockSkill)("unlockSkilIcon", unlockSkilIcon);
    f("unlockYoke", unlockYoke)("unlockStory", unlockStory);
  }

 private:
  void ShowKind(Handle<SceneObject> kind, const std::string& name);
};

// Shows the flat figures of soul cores, one at a time. They stay loaded.
class SoulCoreSpinePanel final : public Component {
 public:
  Handle<SceneObject> traSpineParent;
  bool destotyOnChange = false;  // only the present one does
  void LoadSpine(int32 soulCoreId, int32 sortOrder, Action<Handle<SceneObject>> shown = nullptr);
  void Fields(FieldList& f) override {
    f("traSpineParent", traSpineParent)("destotyOnChange", destotyOnChange, Optional);
  }

 private:
  void OnSpineLoad(Handle<SceneObject> copyFrom, int32 soulCoreId);
  void UpdateCurrentShowSpine(int32 soulCoreId);
  Map<int32, Handle<SceneObject>> spineDic;
  Handle<SceneObject> goCurrentShowSpine;
  int32 sortOrder_ = 1, wanted_ = 0;
  Action<Handle<SceneObject>> onLoadCallback;
};
