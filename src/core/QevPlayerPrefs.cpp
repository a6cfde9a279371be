/*
 * Keeps small settings in the engine's Preferences, passing keys and values through overridable
 * hooks on the way. In NormalPrefs a setter turns key and value before storing them; a getter
 * turns the key the same way, looks it up and turns the value back, or gives the caller's
 * fallback. EncryptPrefs replaces just the hooks, so both kinds share these paths and one
 * underlying storage.
 */
#include "core/QevPlayerPrefs.h"

#include "core/Singletons.h"
#include "core/encoding/ExEncrypt.h"
#include "engine/files/Preferences.h"

void NormalPrefs::SetInt(std::string_view key, int32 value) { Preferences::SetInt(Hide(key), Turn(value)); }
int32 NormalPrefs::GetInt(std::string_view key, int32 otherwise) {
  // A null pointer means nothing was found, so a stored 0 still wins over the fallback.
  auto* stored = Preferences::Find<int32>(Hide(key));
  return stored ? Turn(*stored) : otherwise;
}
void NormalPrefs::SetLong(std::string_view key, int64 value) {
  // Kept as decimal text of the turned number. The digits do not go through Hide, so read them
  // with GetLong, not GetString.
  Preferences::SetString(Hide(key), std::to_string(Turn(value)));
}
int64 NormalPrefs::GetLong(std::string_view key, int64 otherwise) {
  auto* stored = Preferences::Find<std::string>(Hide(key));
  // Text that does not parse counts as absent and gives the fallback.
  auto number = stored ? ParseNumber<int64>(*stored) : std::nullopt;
  return number ? Turn(*number) : otherwise;
}
void NormalPrefs::SetFloat(std::string_view key, float value) { Preferences::SetFloat(Hide(key), Turn(value)); }
float NormalPrefs::GetFloat(std::string_view key, float otherwise) {
  auto* stored = Preferences::Find<float>(Hide(key));
  return stored ? Turn(*stored) : otherwise;
}
void NormalPrefs::SetString(std::string_view key, std::string_view value) {
  Preferences::SetString(Hide(key), Hide(value));
}
std::string NormalPrefs::GetString(std::string_view key, std::string_view otherwise) {
  auto* stored = Preferences::Find<std::string>(Hide(key));
  return stored ? Show(*stored) : std::string(otherwise);
}
bool NormalPrefs::HasKey(std::string_view key) { return Preferences::HasKey(Hide(key)); }
void NormalPrefs::DeleteKey(std::string_view key) { Preferences::DeleteKey(Hide(key)); }
void NormalPrefs::DeleteAll() { Preferences::DeleteAll(); }
void NormalPrefs::Save() { Preferences::Save(); }

std::string EncryptPrefs::Hide(std::string_view text) const { return ExEncrypt::Encrypt(text); }
std::string EncryptPrefs::Show(std::string_view text) const { return ExEncrypt::Decrypt(text); }
// Reading uses this too, so encrypting twice must give the number back.
int32 EncryptPrefs::Turn(int32 number) const { return ExEncrypt::Encrypt(number); }
int64 EncryptPrefs::Turn(int64 number) const { return ExEncrypt::Encrypt(number); }
float EncryptPrefs::Turn(float number) const { return ExEncrypt::Encrypt(number); }

IPrefs& QevPrefs::playerPrefs() {
  if (!playerPrefs_) playerPrefs_ = std::make_unique<NormalPrefs>();
  return *playerPrefs_;
}

QevPlayerPrefs::QevPlayerPrefs() { Init(std::make_unique<EncryptPrefs>()); }
Ptr<QevPlayerPrefs> QevPlayerPrefs::Instance() { return Singleton<QevPlayerPrefs>::Instance(); }
