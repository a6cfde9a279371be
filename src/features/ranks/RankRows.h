#pragma once
#include <optional>
#include <string>

#include "com/com_item.pb.h"
#include "engine/scene/SceneObject.h"

class Label;
class Sprite;
namespace Proto::CS {
class CombatRankRow;
class EndlessRankRow;
class InvadeRankRow;
class TeamBattleRankRow;
class TTOBRankRow;
}  // namespace Proto::CS
namespace Proto::Com {
class InstanceRankRankRow;
class RankRow;
}  // namespace Proto::Com
struct GuildRank;
struct RecordInfo;

// Somebody's place in any ranking.
struct RankEntry {
  int32 rank = 0;   // from 1; less: not ranked
  uint64 role = 0;  // 0: the server hasn't told who it is
  std::string name, power;
  int32 packedLevel = 0;             // level * 10000 + top level
  std::string value;                 // what it is about: a time, a score
  std::optional<std::string> layer;  // how far he has come
  int32 camp = 0, job = 0, skillType = 0;
  Proto::Com::HeadIconNetInfo head;

  RankEntry() = default;
  RankEntry(const RecordInfo& row);
  RankEntry(const Proto::CS::CombatRankRow& row);
  RankEntry(const Proto::CS::EndlessRankRow& row);
  RankEntry(const Proto::CS::InvadeRankRow& row);
  RankEntry(const Proto::CS::TeamBattleRankRow& row);
  RankEntry(const Proto::CS::TTOBRankRow& row);
  RankEntry(const Proto::Com::InstanceRankRankRow& row);
  RankEntry(const Proto::Com::RankRow& row);
};

// The first three have medals, others a number; who isn't ranked reads so.
void ShowPlace(Handle<Sprite> medal, Handle<Label> number, int32 place);

// The power of a row, as far below its middle as the name and the camp stand above. Without it they stand there.
void ShowPower(Handle<Label> power, bool isShown, Handle<Label> name, Handle<Sprite> camp);

// Whoever hasn't joined a camp has no sign: his name begins in its place.
void ShowCamp(int32 camp, Handle<Sprite> sign, Handle<Label> name);

class RankDetailItem final : public Component {
 public:
  Handle<Label> lbRank, lbName, lbLeve, lbCombat, lbLayer, lbTime, lbTime1;
  Handle<Sprite> spRank, spIcon, spCamp, spHeadFrame, spLvFrame;
  Action<> eventCallback;  // as if clicked

  void Init(const RankEntry& entry, Action<> onClick);
  void InitGuild(const GuildRank& guild, Action<> onClick);  // its leader on a line of his own
  void Fields(FieldList& f) override;

 private:
  void BindRow(Action<> onClick);
};

// The player's own line.
class MyRankDetailData final : public Component {
 public:
  Handle<Label> myselfName, myselfLevel, myselfCombat, myselfUserTime, myselfRankIndex, myselfLayer, myselfRanklabel;
  Handle<Sprite> myselfIcon, myselfRankIndexSp, mySelfCamp, myselfHeadframe, myselfLvframe;
  Handle<SceneObject> tipNoInGuild;  // of the ranking of guilds

  // The value is what the ranking is about; the layer is hidden when there is none.
  void Init(int32 place, const std::string& value, const std::optional<std::string>& layer = {});
  void InitGuild(int32 place);
  void Fields(FieldList& f) override;
};
