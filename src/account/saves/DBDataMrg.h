#pragma once
#include <string>

#include "account/saves/DBTypes.h"
#include "lang/Map.h"
#include "lang/Pointers.h"

namespace google::protobuf {
class Message;
}

// The records that this device keeps of the account and of each role, the same that the servers keep. Each is an entry
// of the preferences: Base64 of its encoding, or nothing. Those of the account have role 0.
namespace DBDataMrg {

// The saved record of a class: Get<Proto::DB::QuestBlob>(role). Absent when there is none; a damaged one is given up.
bool Read(uint64 uid, google::protobuf::Message& record);
template <class Record>
Shared<Record> Get(uint64 uid = 0) {
  auto record = MakeShared<Record>();
  return Read(uid, *record) ? record : nullptr;
}
// On disk when it returns. Most kinds are also sent to the server some time later.
void Save(uint64 uid, const google::protobuf::Message& record);
void Save(uint64 uid, const google::protobuf::Message& record, bool needupdata);

// The stored texts themselves.
using ArchiveMap = Map<std::string, std::string>;  // by the names of the kinds
ArchiveMap LoadRoleArchiveData(uint64 uid);
ArchiveMap LoadCommonArchiveData();
std::string GetArchiveString(DB_TYPE type, uint64 uid);
bool SaveRoleArchiveString(DB_TYPE type, const std::string& content, uint64 uid);  // false: no kind of a role's
bool SaveCommonArchiveString(DB_TYPE type, const std::string& content);            // false: no kind of the account's
// With the next save that reaches the disk.
void SetArchiveString(DB_TYPE type, const std::string& content, uint64 uid);
bool IsOfRole(DB_TYPE type);

void CopyRole(uint64 newUID, uint64 oldUID);
void DeletRole(uint64 uid);

// Takes over an archive that came with the program: one role, or an account with all of its roles. A damaged one
// changes nothing.
void LoadArchive(const std::string& fileName);
void LoadMultiArchive(const std::string& fileName);

}  // namespace DBDataMrg
