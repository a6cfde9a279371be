#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"

class GuildAltarIcon;
enum class GuildHangUpType : int32;
enum class MSG_Invades : int32;

// An altar in a level: the own guild's (2100), the enemies' (2101) or the one they fight for (2102).
namespace GuildAltarEntity {
void Create(int32 id, Handle<SceneObject> place);
}

// What the hero does there: a button opens the screen of this altar.
class GuildAltarCtrl final : public Component {
 public:
  void Init(int32 altarId);
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void OnDestroy() override;

 private:
  void Offer(bool on);
  void OpenAltarScreen();
  void OnMsg_HideInvades();
  int32 id = 0;
  Handle<GuildAltarIcon> altarIcon;
};

// Its name, above it while the hero is there.
class GuildAltarIcon final : public Component {
 public:
  void Init(int32 altarId) { id_ = altarId; }
  bool visible = false;
  void Start() override;
  void Update() override;
  void OnDestroy() override;

 private:
  int32 id_ = 0;
  Handle<SceneObject> goIcon;
};

// On the models of altars: shows the parts of whoever holds it.
class GuildAltarCampControl final : public Component {
 public:
  std::vector<Handle<SceneObject>> campModelList;  // by camp, from 0
  int32 AltarId() const { return altarId_; }
  void SetAltarId(int32 id);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnMsgGuild_Camp_Change();
  int32 altarId_ = 0;
  GuildHangUpType altarType{};
};
