/*
 * Rewrites values as action files spell them, hangs parts below places of the model, and finds
 * effects and sounds by name. A part looks up its parent in Start, and a virtual point then
 * creates its object there. Effects and sounds are reached through an Instance that Awake sets.
 */
#include "battle/action/editor/EditorParts.h"

#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/audio/AudioSource.h"
#include "level/XoqGameComplexUtil.h"

std::string Written(char type, const std::string& text) {
  switch (type) {
    case 'b': return Ex::ParseBool(text) ? "True" : "False";
    case 'f': return ToText(Ex::ParseFloat(text));
    case 'i': return std::to_string(Ex::ParseInt(text));
    case 'v': {
      const Vector3 vector = text.empty() ? Vector3() : XoqGameComplexUtil::Vector3FromString(text);
      char written[128];
      std::snprintf(written, sizeof written, "(%.1f, %.1f, %.1f)", static_cast<double>(vector.x),
                    static_cast<double>(vector.y), static_cast<double>(vector.z));
      return written;
    }
    default: return text;
  }
}

void HangingPart::Start() {
  if (parentTransformName.empty()) return;
  // The lookup wants a leading slash, so a/b is searched as /a/b.
  const std::string path = parentTransformName[0] == '/' ? parentTransformName : "/" + parentTransformName;
  // A miss leaves the parent as it was.
  if (auto found = CommonUtil::Find(path)) parentTransform = found;
}

void XoqVirtualPoint::Start() {
  HangingPart::Start();
  // The base Start must have run, as it finds the parent used here.
  SceneObject::Create(object->name, parentTransform)->localPosition = deltaPos;
}

Handle<SceneObject> XoqEffect::GetEffect(const std::string& name) const {
  for (auto& effect : effects)
    if (effect && effect->name == name) return effect;
  return nullptr;
}

void XoqSound::AudioItemData::Fields(FieldList& f) {
  f("name", name)("soundID", soundID, Optional)("audioClip", audioClip, Optional);
}
void XoqSound::Fields(FieldList& f) { f("audioClips", audioClips, Optional); }

void XoqSound::Awake() {
  Instance = this;
  Get<AudioSource>()->playOnAwake = false;
}

void XoqSound::playSoundEffect(const std::string& soundName) {
  auto item = std::ranges::find(audioClips, soundName, &AudioItemData::name);
  // An unknown name or an item without a clip leaves the current sound playing.
  if (item == audioClips.end() || !item->audioClip) return;
  auto source = Get<AudioSource>();
  source->clip = item->audioClip;
  source->Play();
}
