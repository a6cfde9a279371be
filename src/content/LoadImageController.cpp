/*
 * Gets one picture from a kept file or the web and hands it over through Texture and a callback.
 * Load tries the file and falls back to Download, whose answer arrives later in OnDownloaded; both
 * ways end in Take, which reads the bytes, and Deliver. Address, folder, entry name and callback
 * are members, so a second request on the same controller replaces those of one still under way.
 */
#include "content/LoadImageController.h"

#include "content/GlobalCfg.h"
#include "core/LuaFileUtil.h"
#include "core/QevPlayerPrefs.h"
#include "core/Util.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/ui/TextureWidget.h"
#include "engine/web/WebRequest.h"
#include "lang/Text.h"

void LoadImageController::LoadImage(const std::string& address, const std::string& persisPath, const std::string& prefs,
                                    Action<> callback) {
  address_ = address;
  persisPath_ = persisPath;
  prefs_ = prefs;
  callback_ = std::move(callback);
  Load();
}

void LoadImageController::LoadImage(const std::string& address, const std::string& persisPath, const std::string& prefs,
                                    Action<Handle<TextureWidget>, int32> callback, Handle<TextureWidget> uitex,
                                    int32 index) {
  address_ = address;
  persisPath_ = persisPath;
  prefs_ = prefs;
  callbackTex_ = std::move(callback);
  outUiTexture_ = uitex;
  outIndex_ = index;
  Load();
}

void LoadImageController::LoadImageIgnoreLocal(const std::string& address, const std::string& persisPath,
                                               const std::string& prefs, Action<> callback) {
  address_ = address;
  persisPath_ = persisPath;
  prefs_ = prefs;
  callback_ = std::move(callback);
  Download(false);
}

void LoadImageController::Load() {
  auto kept = LuaFileUtil::GetFileBuffer(FilePath());
  // A kept file that doesn't read as a picture counts as absent, and the download then writes over
  // it.
  if (!kept || !Take(*kept, false)) Download(true);
}

void LoadImageController::LoadPersisPictureOrDownLoad() {
  // File names come from the last part of the address alone, so two addresses can share a file.
  // The entry tells which of them wrote it last.
  if (QevPlayerPrefs::Instance()->GetString(prefs_, "") == address_)
    Load();
  else
    Download(true);
}

void LoadImageController::LoadPackagePictureResponse(const WebRequest& request) {
  if (request.HasFailed()) return LoadPersisPictureOrDownLoad();
  if (auto bytes = Util::DecompressFileLZMA(request.data)) Take(*bytes, false);
}

void LoadImageController::Download(bool isKept) {
  auto request = WebRequest::Get(address_);
  request->onFinished = Action<WebRequest&>(this, [this, isKept](WebRequest& done) { OnDownloaded(done, isKept); });
  request->Send();
}

void LoadImageController::OnDownloaded(const WebRequest& request, bool isKept) {
  if (!request.HasFailed() && !request.data.empty() && Take(request.data, isKept)) return;
  Console::Error("No picture comes from " + request.url);
  // Bytes that are no picture still bring the callback, with an empty texture. After a failed or
  // empty answer there is only the log line.
  if (!request.HasFailed() && !request.data.empty()) Deliver(new Texture2D);  // somebody waits for it
}

bool LoadImageController::Take(const std::string& bytes, bool isKept) {
  auto picture = ReadPicture(address_, bytes);
  if (!picture) return false;
  // Stored only once the bytes have proved to be a picture. Bytes out of the kept file come with
  // false, as they are there already.
  if (isKept) {
    LuaFileUtil::CreateFile(FilePath(), bytes);
    QevPlayerPrefs::Instance()->SetString(prefs_, address_);
  }
  Deliver(picture);
  return true;
}

void LoadImageController::Deliver(Handle<Texture2D> picture) {
  // Set before the callback, which isn't given the picture and has to read it here.
  Texture = picture;
  if (callback_)
    callback_();
  else
    callbackTex_(outUiTexture_, outIndex_);
}

std::string LoadImageController::FileName() const {
  // "pics/banner.zip" gives "banner.jpg". Without a slash rfind + 1 wraps to 0, and the whole
  // address is the name.
  std::string name = Replace(address_.substr(address_.rfind('/') + 1), "zip", "jpg");
  // An address that ends in a slash leaves no name, and the dots would mean a folder.
  return name.empty() || name == "." || name == ".." ? "picture" : name;
}

std::string LoadImageController::FilePath() const {
  // Nothing is put between folder and name, so persisPath_ has to end in a slash itself.
  return Device::persistentPath + "/" + PathTool::Platform + persisPath_ + FileName();
}
