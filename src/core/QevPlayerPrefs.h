/*
 * Layers a key-value store: an interface, an implementation over the engine's preferences, a
 * variant that scrambles, and a front that forwards to whichever it owns. A call on QevPlayerPrefs
 * goes through playerPrefs() to the EncryptPrefs that its constructor installed, which runs the
 * NormalPrefs code with its own Hide, Show and Turn. Pending changes reach the disk through Save,
 * so callers must finish with it.
 */
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "lang/Pointers.h"
#include "lang/Types.h"

// Small values that this installation keeps by key. Nothing is on disk before Save.
class IPrefs {
 public:
  // QevPrefs deletes its store through a pointer to this interface, which needs a virtual
  // destructor.
  virtual ~IPrefs() = default;
  virtual void SetBool(std::string_view key, bool value) = 0;
  virtual bool GetBool(std::string_view key, bool otherwise) = 0;
  virtual void SetInt(std::string_view key, int32 value) = 0;
  virtual int32 GetInt(std::string_view key, int32 otherwise) = 0;
  virtual void SetLong(std::string_view key, int64 value) = 0;
  virtual int64 GetLong(std::string_view key, int64 otherwise) = 0;
  virtual void SetFloat(std::string_view key, float value) = 0;
  virtual float GetFloat(std::string_view key, float otherwise) = 0;
  virtual void SetString(std::string_view key, std::string_view value) = 0;
  virtual std::string GetString(std::string_view key, std::string_view otherwise) = 0;
  virtual bool HasKey(std::string_view key) = 0;
  virtual void DeleteKey(std::string_view key) = 0;
  virtual void DeleteAll() = 0;  // whoever wrote them
  virtual void Save() = 0;
};

// Keys and values as they are.
class NormalPrefs : public IPrefs {
 public:
  // Stored as the int 1 or 0, so it passes through Turn like other ints and shares its key with
  // SetInt.
  void SetBool(std::string_view key, bool value) final { SetInt(key, value); }
  // The fallback becomes 1 or 0 before the comparison. Just 1 reads as true: a stored 2 gives
  // false.
  bool GetBool(std::string_view key, bool otherwise) final { return GetInt(key, otherwise) == 1; }
  // The accessors are final: a subclass changes what is stored through the hooks below, not by
  // replacing the lookups.
  void SetInt(std::string_view key, int32 value) final;
  int32 GetInt(std::string_view key, int32 otherwise) final;
  void SetLong(std::string_view key, int64 value) final;
  int64 GetLong(std::string_view key, int64 otherwise) final;
  void SetFloat(std::string_view key, float value) final;
  float GetFloat(std::string_view key, float otherwise) final;
  void SetString(std::string_view key, std::string_view value) final;
  std::string GetString(std::string_view key, std::string_view otherwise) final;
  bool HasKey(std::string_view key) final;
  void DeleteKey(std::string_view key) final;
  void DeleteAll() final;
  void Save() final;

 protected:
  // From and to what is stored; for numbers it is the same way back.
  virtual std::string Hide(std::string_view text) const { return std::string(text); }
  // Must undo Hide. Hide itself must give the same result for the same key each time, or a stored
  // entry is not found again.
  virtual std::string Show(std::string_view text) const { return std::string(text); }
  // Serves both writing and reading, so an override has to be its own inverse: Turn(Turn(5)) must
  // be 5.
  virtual int32 Turn(int32 number) const { return number; }
  virtual int64 Turn(int64 number) const { return number; }
  virtual float Turn(float number) const { return number; }
};

// Keys and values scrambled.
class EncryptPrefs final : public NormalPrefs {
  std::string Hide(std::string_view text) const override;
  std::string Show(std::string_view text) const override;
  int32 Turn(int32 number) const override;
  int64 Turn(int64 number) const override;
  float Turn(float number) const override;
};

// A front for either of them; plain until told otherwise.
class QevPrefs : public IPrefs {
 public:
  // Takes ownership and destroys the former store object, which ends references got from
  // playerPrefs(). Entries are not converted: what was written under plain keys is not looked up
  // under scrambled ones.
  void Init(std::unique_ptr<IPrefs> prefs) { playerPrefs_ = std::move(prefs); }
  // Makes a NormalPrefs if there is no store yet, or if Init was given null.
  IPrefs& playerPrefs();

  // Writing calls can be overridden further, while the reading ones are final.
  void SetBool(std::string_view key, bool value) override { playerPrefs().SetBool(key, value); }
  bool GetBool(std::string_view key, bool otherwise) final { return playerPrefs().GetBool(key, otherwise); }
  void SetInt(std::string_view key, int32 value) override { playerPrefs().SetInt(key, value); }
  int32 GetInt(std::string_view key, int32 otherwise) final { return playerPrefs().GetInt(key, otherwise); }
  void SetLong(std::string_view key, int64 value) override { playerPrefs().SetLong(key, value); }
  int64 GetLong(std::string_view key, int64 otherwise) final { return playerPrefs().GetLong(key, otherwise); }
  void SetFloat(std::string_view key, float value) override { playerPrefs().SetFloat(key, value); }
  float GetFloat(std::string_view key, float otherwise) final { return playerPrefs().GetFloat(key, otherwise); }
  void SetString(std::string_view key, std::string_view value) override { playerPrefs().SetString(key, value); }
  std::string GetString(std::string_view key, std::string_view otherwise) final {
    return playerPrefs().GetString(key, otherwise);
  }
  bool HasKey(std::string_view key) final { return playerPrefs().HasKey(key); }
  void DeleteKey(std::string_view key) override { playerPrefs().DeleteKey(key); }
  void DeleteAll() override { playerPrefs().DeleteAll(); }
  void Save() override { playerPrefs().Save(); }

 private:
  std::unique_ptr<IPrefs> playerPrefs_;
};

// The store that everybody uses: QevPlayerPrefs::Instance()->GetInt("LastRecordDay", 0).
class QevPlayerPrefs final : public QevPrefs {
 public:
  static Ptr<QevPlayerPrefs> Instance();
  // Public because Singleton creates the object with new; code should go through Instance to share
  // one store.
  QevPlayerPrefs();
};
