/*
 * Keeps protobuf records as Base64 texts in the preferences, one entry for each kind and role. The
 * table kKinds ties a message class to its kind, tells whether the kind belongs to a role or to
 * the account, and whether a save also queues it for the server. Typed access finds the kind
 * through the message's descriptor, while the text functions take the kind itself. Writing goes
 * through Set, which changes only the preferences; a later Save of them brings all pending changes
 * to disk. Copying a role and loading a built-in archive rely on this by setting many entries
 * before one flush.
 */
#include "account/saves/DBDataMrg.h"

#include "account/ProxyUser.h"
#include "account/saves/IdGenerater.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/encoding/Base64.h"
#include "db/db_Archive.pb.h"
#include "db/db_ChestLotteryHistory.pb.h"
#include "db/db_game.pb.h"
#include "engine/bundles/AssetBundle.h"
#include "net/Decode.h"

namespace {

using google::protobuf::Message;

// The record is a default instance that only lends its descriptor for lookups; its contents are
// not used.
struct Kind {
  DB_TYPE type;
  const Message& record;
  bool isOfRole;
  bool isSent;  // to the server, after each save
};

// Each class may stand here once: the lookup by descriptor takes the first match, so a second kind
// with the same class would never be found from a record.
const Kind kKinds[] = {
    {DB_TYPE::ROLE_DB, Proto::DB::Role::default_instance(), true, true},
    {DB_TYPE::INFO_DB, Proto::Com::RoleInfo::default_instance(), true, false},
    {DB_TYPE::QUEST_DB, Proto::DB::QuestBlob::default_instance(), true, true},
    {DB_TYPE::GHOSTGOD_DB, Proto::DB::GhostGod::default_instance(), true, true},
    {DB_TYPE::INSTANCEBASE_DB, Proto::Com::InstanceBaseInfo::default_instance(), true, false},
    {DB_TYPE::INSTANCE_DB, Proto::DB::Instance::default_instance(), true, false},
    {DB_TYPE::OPERRATIONACTIVITY_DB, Proto::DB::OperationActivityPool::default_instance(), true, true},
    {DB_TYPE::ITEMBAG_DB, Proto::DB::ItemBagBlob::default_instance(), true, true},
    {DB_TYPE::ITEM_DB, Proto::DB::ItemBlob::default_instance(), true, false},
    {DB_TYPE::EQUIP_DB, Proto::DB::EquipBlob::default_instance(), true, false},
    {DB_TYPE::GEMPOS_DB, Proto::DB::GemPosBlob::default_instance(), true, true},
    {DB_TYPE::SKILL_DB, Proto::DB::SkillBlob::default_instance(), true, true},
    {DB_TYPE::ACTIVITY_DB, Proto::Com::InstanceActivityInfo::default_instance(), true, true},
    {DB_TYPE::CHAPTERACTIVITY_DB, Proto::DB::ChapterActivityBlob::default_instance(), true, true},
    {DB_TYPE::NPCSTORE_DB, Proto::DB::NPCStoreBlob::default_instance(), true, true},
    {DB_TYPE::COUNTER_DB, Proto::DB::CounterBlob::default_instance(), true, true},
    {DB_TYPE::ACHIEVEMENT_DB, Proto::DB::AchievementBlob::default_instance(), true, true},
    {DB_TYPE::LOTTERY_HISTORY_DB, Proto::DB::LotteryHistoryBlob::default_instance(), true, true},
    {DB_TYPE::DAILY_TASK_DB, Proto::DB::DailyTaskBlob::default_instance(), true, true},
    {DB_TYPE::ADDUP_TASK_DB, Proto::DB::AddupTaskBlob::default_instance(), true, true},
    {DB_TYPE::PLAYER_DB, Proto::DB::Player::default_instance(), false, true},
    {DB_TYPE::ACCOUNT_INFO, Proto::DB::AccountInfo::default_instance(), false, true},
    {DB_TYPE::ID_SEED_INFO, Proto::DB::IDSeedInfo::default_instance(), false, true},
    {DB_TYPE::ARCHIVE_VER_INFO, Proto::DB::ArchiveVersionInfo::default_instance(), false, true},
};

// Descriptors are compared by address, which works because a generated class has just one. A null
// descriptor, as a field that is no message gives, matches nothing.
const Kind* FindKind(const google::protobuf::Descriptor* record) {
  for (auto& kind : kKinds)
    if (kind.record.GetDescriptor() == record) return &kind;
  return nullptr;
}
const Kind& KindOf(const Message& record) {
  const Kind* kind = FindKind(record.GetDescriptor());
  // Give must not return, since the next line dereferences the pointer.
  if (!kind) Give(record.GetTypeName() + " is no saved record");
  return *kind;
}
const Kind* FindKind(DB_TYPE type, bool isOfRole) {
  for (auto& kind : kKinds)
    if (kind.type == type && kind.isOfRole == isOfRole) return &kind;
  return nullptr;
}

// Role 0 gives the bare name of the kind, role 11 the name followed by "_11", so records of the
// account and of roles don't collide.
std::string KeyOf(DB_TYPE type, uint64 uid) { return NameOf(type) + (uid ? "_" + std::to_string(uid) : ""); }

// An empty text removes the entry, so an absent record and an empty one are the same to readers.
// Nothing is flushed here.
void Set(DB_TYPE type, uint64 uid, const std::string& text) {
  auto preferences = QevPlayerPrefs::Instance();
  if (text.empty())
    preferences->DeleteKey(KeyOf(type, uid));
  else
    preferences->SetString(KeyOf(type, uid), text);
}

std::string Get(DB_TYPE type, uint64 uid) { return QevPlayerPrefs::Instance()->GetString(KeyOf(type, uid), ""); }

// Kinds without a saved text are in the map too, with an empty one.
DBDataMrg::ArchiveMap LoadAll(bool isOfRole, uint64 uid) {
  DBDataMrg::ArchiveMap texts;
  for (auto& kind : kKinds)
    if (kind.isOfRole == isOfRole) texts[NameOf(kind.type)] = Get(kind.type, uid);
  return texts;
}

}  // namespace

bool DBDataMrg::Read(uint64 uid, google::protobuf::Message& record) {
  DB_TYPE type = KindOf(record).type;
  std::string text = ::Get(type, uid);
  // A message with no field set encodes to no bytes, so saving one removes its entry and it reads
  // as absent here. The record passed in is then left as it was.
  if (text.empty()) return false;
  if (!decode::Whole(FromBase64(text), record)) Give("the saved record " + KeyOf(type, uid) + " is damaged");
  return true;
}

void DBDataMrg::Save(uint64 uid, const google::protobuf::Message& record) { Save(uid, record, KindOf(record).isSent); }

// The flush covers the whole preferences, including entries that were set earlier without one. The
// kind is queued for the server only after that.
void DBDataMrg::Save(uint64 uid, const google::protobuf::Message& record, bool needupdata) {
  DB_TYPE type = KindOf(record).type;
  Set(type, uid, ToBase64(record.SerializeAsString()));
  QevPlayerPrefs::Instance()->Save();
  if (needupdata) ProxyUser::Instance()->AddSaveTypeList(type);
}

DBDataMrg::ArchiveMap DBDataMrg::LoadRoleArchiveData(uint64 uid) { return LoadAll(true, uid); }
DBDataMrg::ArchiveMap DBDataMrg::LoadCommonArchiveData() { return LoadAll(false, 0); }

// For a kind of the account the uid is ignored and entry 0 is read; a type that is not in the
// table gives an empty text.
std::string DBDataMrg::GetArchiveString(DB_TYPE type, uint64 uid) {
  if (FindKind(type, true)) return ::Get(type, uid);
  return FindKind(type, false) ? ::Get(type, 0) : "";
}

// Unlike Save, this stores the text as given and does not queue the kind for the server.
bool DBDataMrg::SaveRoleArchiveString(DB_TYPE type, const std::string& content, uint64 uid) {
  if (!FindKind(type, true)) return false;
  Set(type, uid, content);
  QevPlayerPrefs::Instance()->Save();
  return true;
}

bool DBDataMrg::SaveCommonArchiveString(DB_TYPE type, const std::string& content) {
  if (!FindKind(type, false)) return false;
  Set(type, 0, content);
  QevPlayerPrefs::Instance()->Save();
  return true;
}

void DBDataMrg::SetArchiveString(DB_TYPE type, const std::string& content, uint64 uid) { Set(type, uid, content); }
bool DBDataMrg::IsOfRole(DB_TYPE type) { return FindKind(type, true); }

void DBDataMrg::CopyRole(uint64 newUID, uint64 oldUID) {
  auto info = DBDataMrg::Get<Proto::Com::RoleInfo>(oldUID);
  info->set_id(newUID);  // without it there is no role to copy
  // This also copies the role info with the old id in it; the Save after the loop must come later
  // to replace it with the one that has the new id, and it flushes the other copies too.
  for (auto& kind : kKinds)
    if (kind.isOfRole) Set(kind.type, newUID, ::Get(kind.type, oldUID));
  Save(newUID, *info);
  for (auto& kind : kKinds)
    if (kind.isOfRole && kind.isSent) ProxyUser::Instance()->AddSaveTypeList(kind.type);
}

// The entries leave the preferences now and the disk with the next save of them. The server is not
// told here.
void DBDataMrg::DeletRole(uint64 uid) {
  for (auto& kind : kKinds)
    if (kind.isOfRole) Set(kind.type, uid, "");
}

// --- archives that came with the program ---

template <class Archive>
static Shared<Archive> ReadArchive(const std::string& fileName) {
  // A missing file and one that can't be decoded end the same way, before the caller has written
  // anything.
  auto bytes = BuiltIn::LoadText("Archive/" + fileName);
  auto archive = bytes ? Decode<Archive>(*bytes) : nullptr;
  if (!archive) Give("there is no whole archive called " + fileName);
  return archive;
}

// Each record of a role that the archive has a field for; what is absent there goes here too.
static void SaveRole(uint64 uid, const google::protobuf::Message& archive) {
  auto* type = archive.GetDescriptor();
  // Matching goes by the class of a field, not its name, so a new field of a role's kind is picked
  // up once its class is in kKinds. Such a field must be singular, as HasField does not accept
  // repeated ones.
  for (int i = 0; i < type->field_count(); i++) {
    auto* field = type->field(i);
    const Kind* kind = FindKind(field->message_type());
    if (!kind || !kind->isOfRole) continue;
    bool has = archive.GetReflection()->HasField(archive, field);
    // The empty text for an absent field removes what the role had before, so no old record mixes
    // with those of the archive.
    Set(kind->type, uid, has ? ToBase64(archive.GetReflection()->GetMessage(archive, field).SerializeAsString()) : "");
    if (kind->isSent) ProxyUser::Instance()->AddSaveTypeList(kind->type);
  }
}

void DBDataMrg::LoadArchive(const std::string& fileName) {
  auto archive = ReadArchive<Proto::DB::Archive>(fileName);
  uint64 uid = archive->player().active_role_id();
  // Without an active role there is no key to store the records under, so nothing is changed.
  if (!uid) return;
  SaveRole(uid, *archive);
  // This Save also flushes the role's records that SaveRole has just set.
  Save(0, archive->player());
  if (archive->has_seed()) IdGenerater::SaveSeed(archive->seed());
}

void DBDataMrg::LoadMultiArchive(const std::string& fileName) {
  auto archive = ReadArchive<Proto::DB::MultiArchive>(fileName);
  // All ids are checked before the first role is stored; an id of 0 would drop that role's records
  // into the keys of the account.
  for (auto& role : archive->roles())
    if (!role.role_info().id()) Give("the archive " + fileName + " has a role without an id");
  for (auto& role : archive->roles()) SaveRole(role.role_info().id(), role);
  Save(0, archive->player());
  // The seed goes through IdGenerater because that keeps a copy in memory; saved past it, the next
  // generated item id would overwrite it with the old count.
  if (archive->has_seed()) IdGenerater::SaveSeed(archive->seed());
}
