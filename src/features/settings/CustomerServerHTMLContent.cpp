/*
 * Lays out a text with simple HTML tags as a column of labels and pictures. UpdateContent walks
 * through the text, gathers plain characters in paragraph and hands each tag to Take, which adds a
 * style mark, closes a label or starts a picture. Widgets are kept from one text to the next and
 * reused in order. Pictures load in routines of their own and are kept by text id and place.
 */
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "engine/web/WebRequest.h"
#include "features/settings/CustomerServerPanel.h"
#include "ui/SmallWords.h"

void CustomerServerHTMLContent::Fields(FieldList& f) {
  f("table", table)("texturePrefab", texturePrefab)("labelPrefab", labelPrefab);
  f("textureWidthMax", textureWidthMax, Optional);
}

// For example, "<p>Hi <b>you</b></p>" gives one label with "Hi [b]you[/b]": the opening p matches
// nothing in Take, b and /b become marks, and /p closes the label.
void CustomerServerHTMLContent::UpdateContent(const std::string& content, int32 id) {
  labelCount = textureCount = 0;
  checkID = id;
  paragraph.clear();
  for (size_t at = 0; at < content.size(); at++) {
    if (content[at] != '<') {
      paragraph += content[at];
      continue;
    }
    const size_t end = content.find('>', at);
    // A "<" that is never closed ends the reading.
    if (end == std::string::npos) break;
    Take(Lower(std::string_view(content).substr(at + 1, end - at - 1)));
    at = end;
  }
  for (size_t i = labelCount; i < labels.size(); i++) Show(labels[i], false);
  for (size_t i = textureCount; i < textures.size(); i++) Show(textures[i], false);
  // The first widget of each kind is the prefab itself. While its list is empty the loops above do
  // not reach it, so it is hidden here.
  if (labels.empty()) Show(labelPrefab, false);
  if (textures.empty()) Show(texturePrefab, false);
  table->Reposition();
}

void CustomerServerHTMLContent::Take(const std::string& tag) {
  if (!tag.empty() && tag.size() <= 2 && std::string_view("bisu").find(tag.back()) != std::string_view::npos) {
    paragraph += "[" + tag + "]";
  } else if (tag.size() == 2 && tag.back() == 'p') {
    if (!paragraph.empty()) AddLabel();
    paragraph.clear();
  } else if (tag.size() > 7 && tag.starts_with("img")) {
    // Splitting img src="a.png" / at the quotes gives three parts, the second being the address.
    // The first quoted value is the one taken, so src has to come before other attributes.
    auto parts = Split(tag, '"');
    if (parts.size() > 2) AddPicture(parts[1]);
  }
}

void CustomerServerHTMLContent::AddLabel() {
  if (labelCount == labels.size()) labels.push_back(labelCount ? AddChild(table->object, labelPrefab) : labelPrefab);
  auto label = labels[labelCount++];
  // Labels and pictures are reused from two separate lists; moving each to the end as it is filled
  // restores the order of the text.
  label->object->SetAsLastSibling();
  label->SetText("[00000000]两格[-]" + paragraph);  // unseen, it indents the first line
  Show(label, true);
}

void CustomerServerHTMLContent::AddPicture(const std::string& address) {
  if (textureCount == textures.size())
    textures.push_back(textureCount ? AddChild(table->object, texturePrefab) : texturePrefab);
  const size_t place = textureCount++;
  auto widget = textures[place];
  widget->object->SetAsLastSibling();
  widget->mainTexture = nullptr;
  Show(widget, true);
  if (checkID >= 0) {
    auto& kept = textureCache[checkID];
    if (place < kept.size() && kept[place]) {
      widget->mainTexture = kept[place];
      return;
    }
    // Makes room for the slot that Download writes to later, and never shrinks the list. A
    // negative id has no slots and is loaded anew each time.
    kept.resize(std::max(kept.size(), place + 1));
  }
  StartRoutine(Download(address, widget, checkID, place));
}

// One that comes after another text has been opened is only kept.
Routine CustomerServerHTMLContent::Download(std::string address, Handle<TextureWidget> widget, int32 id, size_t place) {
  Console::Info("Loading the picture " + address);
  auto request = WebRequest::Get(address);
  request->Send();
  AWAIT(Done(request));
  Console::Info("The picture's answer: " + std::to_string(request->status));
  auto texture = request->status == 200 ? ReadPicture(address, request->data) : nullptr;
  const bool isShown = id == checkID && place < textureCount;
  if (texture) {
    if (id >= 0) textureCache[id][place] = texture;
    if (isShown) {
      const auto width = static_cast<float>(texture->width), height = static_cast<float>(texture->height);
      // Wide pictures shrink in proportion and small ones keep their size: with a limit of 800,
      // 1600 by 900 becomes 800 by 450.
      const float scale = std::min(1.0f, static_cast<float>(textureWidthMax) / width);
      widget->mainTexture = texture;
      widget->SetSize(ToInt(width * scale), ToInt(height * scale));
    }
  } else if (isShown) {
    Show(widget, false);
  }
  // The size is known only now, or the widget has just been hidden, so the rows have to be placed
  // again.
  if (isShown) table->Reposition();
}
