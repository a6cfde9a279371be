#pragma once
#include <string>

#include "lang/Action.h"
#include "lang/Pointers.h"

class Texture2D;
class TextureWidget;
class WebRequest;

// Loads one picture from the web and keeps its file. Whoever wants it holds the controller until the callback has come;
// a picture that can't be had never calls back.
class LoadImageController final : public Object {
 public:
  Handle<Texture2D> Texture;  // the latest picture

  // From the kept file of that name if there is one. `prefs` names the entry that remembers whose file it is.
  void LoadImage(const std::string& address, const std::string& persisPath, const std::string& prefs,
                 Action<> callback);
  void LoadImage(const std::string& address, const std::string& persisPath, const std::string& prefs,
                 Action<Handle<TextureWidget>, int32> callback, Handle<TextureWidget> uitex, int32 index);
  void LoadImageIgnoreLocal(const std::string& address, const std::string& persisPath, const std::string& prefs,
                            Action<> callback);  // keeps nothing either
  void LoadPersisPictureOrDownLoad();            // the kept file only if it came from the same address
  // An LZMA file that somebody has fetched. Without an answer the picture comes as above.
  void LoadPackagePictureResponse(const WebRequest& request);

 private:
  void Load();
  void Download(bool isKept);
  void OnDownloaded(const WebRequest& request, bool isKept);
  bool Take(const std::string& bytes, bool isKept);  // is it a picture?
  void Deliver(Handle<Texture2D> picture);
  std::string FileName() const;
  std::string FilePath() const;

  Action<> callback_;
  Action<Handle<TextureWidget>, int32> callbackTex_;
  Handle<TextureWidget> outUiTexture_;
  int32 outIndex_ = -1;
  std::string address_, persisPath_, prefs_;
};
