// Things that the game server puts into a battle's scene, and takes away.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "content/ResourceManager.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "cs/cs_pvp.pb.h"
#include "data/DataManager.h"
#include "data/data_chaos.pb.h"
#include "features/session/NetPlayerManager.h"
#include "level/XoqSceneObjData.h"

using namespace Proto::CS;

namespace {

// The row holds the place as text with commas, in hundredths of the scene's unit: 250 in the text
// becomes 2.5.
Vector3 PlaceOf(const Data::Chaos& row) { return CommonUtil::GetPosBySplit(row.pos(), ",") / 100; }

// Loading may end after the caller has returned, so the callback owns copies of the id, the path
// and the place. The object is registered under the server's id, by which RemoveBattleSceneObj
// takes it away again.
void Put(const std::string& art, const Data::Chaos& row, uint64 id) {
  ResourceManager::Instance()->LoadResource(
      art, [id, art, place = PlaceOf(row)](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto asset = loaded.As<SceneObject>();
        if (!asset) return Console::Error("The scene lacks " + art);
        // The loaded asset stays as it is and a copy goes into the scene, so the same art can
        // stand in several places.
        auto made = asset->Copy();
        made->SetPosition(place);
        BattleSceneManager::Instance()->AddBattleSceneObj(id, made);
      });
}

// The row's art has three parts between bars: a number for roleID, the animation states and the
// object's path. "7|idle|crate" gives roleID 7, states "idle" and path "crate". With fewer parts
// nothing is made.
void MakeDestroyable(const Data::Chaos& row, int32 hp, uint64 id) {
  const auto parts = Split(row.art(), '|');
  if (parts.size() < 3) return Console::Error("Nothing to be destroyed: " + row.art());
  auto thing = AppGlobal::ActiveGameWrold->Make<EntitySceneObj>();
  thing->CreateWithData(
      {.animationStates = parts[1], .hp = hp, .roleID = Ex::ParseInt(parts[0]), .sceneObjPath = parts[2]});
  thing->sceneObjInfo->FightObjId = id;
  thing->IgnoreLock = true;
  thing->sceneObjInfo->camp = UnitCamp::ENERMY;
  BattleLogicManager::Instance()->AddEntity(thing);
}

}  // namespace

void NetPlayerManager::S2CSceneAction(Shared<SceneAction> message) {
  if (!IsSync) return;
  const auto& info = message->info();
  const uint64 id = info.object_id();
  // Absent parameters read as 0. Where a 0 would pass for a real value, as with a buff, the case
  // below checks the count itself.
  const int32 first = info.exc_params_size() > 0 ? info.exc_params(0) : 0;
  const int32 second = info.exc_params_size() > 1 ? info.exc_params(1) : 0;
  // Looked up only by the cases that need it, because the first parameter isn't always a row: for
  // SkillBuff it is the buff's id.
  auto row = [first, &message] {
    auto found = DataManager::Instance()->GetChaosByID(first);
    if (!found) Give("scene action " + std::to_string(message->type()) + " without its row " + std::to_string(first));
    return found;
  };
  switch (message->type()) {
    case SkillBuff:
      if (info.exc_params_size() < 2) return Console::Error("A buff of the server's has no value");
      if (auto entity = GetEntityBaseByID(id)) entity->GetUnitInfo()->SetBuffValue(first, second);
      return;
    case TransdoorOpen: return Put(row()->art(), *row(), id);
    // Doors and buff things share one register, so the object id is enough to remove either.
    case TransdoorClose:
    case BuffobjRemove: return BattleSceneManager::Instance()->RemoveBattleSceneObj(id);
    case TransdoorTriggered:
      if (info.long_params().empty()) return Console::Error("Nobody goes through the server's door");
      // Here the one who moves is named by the first long parameter, and the row gives the place
      // to go to. Nobody moves if that id isn't known here.
      if (auto entity = GetEntityBaseByID(info.long_params(0))) entity->m_EntityGo->SetPosition(PlaceOf(*row()));
      return;
    case DestoryableCreate: return MakeDestroyable(*row(), second, id);
    case BuffobjAdd: {
      const auto arts = Split(row()->art(), '|');
      // The second parameter picks one of the arts between the bars, counted from 0. With "a|b|c",
      // 1 gives "b", while 3 and -1 are refused.
      if (second < 0 || second >= ToInt(arts.size())) return Console::Error("No such buff thing in " + row()->art());
      return Put(arts[static_cast<size_t>(second)], *row(), id);
    }
    default: return;
  }
}
