/*
 * Turns a table written as protobuf text into one serialized message per row, and remembers which
 * value stood on which line. ReadTableText builds a small schema around the row type at run time,
 * parses the text with it, lets Collect index the source and FillWorlds add copied rows, and
 * serializes last. That order matters, because the index describes only what was really written.
 * Syntax errors go to a TextMistakes if the caller gives one.
 */
#include "tools/TableText.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/text_format.h>

namespace proto = google::protobuf;

// The world comes in seven difficulties. Where nobody has written rows for one, it has those of the one before.
static void FillWorlds(proto::Message& table, const proto::FieldDescriptor* rows) {
  constexpr int32 kWorlds = 7;
  // Tables without this field are left alone. Where it exists it must be an int32, as GetInt32
  // accepts nothing else.
  const auto* world = rows->message_type()->FindFieldByName("difficulty_id");
  if (!world) return;
  auto* list = table.GetReflection();
  // Indices of the rows of the previous difficulty, written or copied, so that gaps fill one after
  // another. With rows for 0 and 3 only, 1 and 2 repeat those of 0, and 4 to 6 those of 3.
  // Difficulties before the first written one stay empty.
  std::vector<int> before;
  for (int32 difficulty = 0; difficulty < kWorlds; difficulty++) {
    std::vector<int> own;
    for (int i = 0; i < list->FieldSize(table, rows); i++) {
      const auto& row = list->GetRepeatedMessage(table, rows, i);
      if (row.GetReflection()->GetInt32(row, world) == difficulty) own.push_back(i);
    }
    if (own.empty())
      for (int i : before) {
        // The size before adding is the index that the new row gets. Copies go to the end, so
        // written rows keep their numbers.
        own.push_back(list->FieldSize(table, rows));
        auto* row = list->AddMessage(&table, rows);
        row->CopyFrom(list->GetRepeatedMessage(table, rows, i));
        row->GetReflection()->SetInt32(row, world, difficulty);
      }
    before = std::move(own);
  }
}

// What a row says, with the lines where it does. Fields of a message in it are called "item.key".
static void Collect(const proto::Message& message, const proto::TextFormat::ParseInfoTree& lines,
                    const std::string& above, size_t row, TableText& table) {
  auto* values = message.GetReflection();
  std::vector<const proto::FieldDescriptor*> fields;
  // Lists only fields that are set. A proto3 field without presence that was written with its
  // default, such as "id: 0", is missing and gets no entry.
  values->ListFields(message, &fields);
  for (auto* field : fields) {
    const std::string name = above + field->name();
    const int count = field->is_repeated() ? values->FieldSize(message, field) : 1;
    for (int i = 0; i < count; i++) {
      // Protobuf expects -1 as the index of a field that isn't repeated.
      const int place = field->is_repeated() ? i : -1;
      if (field->cpp_type() == proto::FieldDescriptor::CPPTYPE_MESSAGE) {
        auto& below =
            field->is_repeated() ? values->GetRepeatedMessage(message, field, i) : values->GetMessage(message, field);
        if (auto* linesBelow = lines.GetTreeForNested(field, place))
          Collect(below, *linesBelow, name + ".", row, table);
        continue;
      }
      std::string text;
      // Strings are fetched directly, because the printer would put quotes around them and escape
      // their contents.
      if (field->cpp_type() != proto::FieldDescriptor::CPPTYPE_STRING)
        proto::TextFormat::PrintFieldValueToString(message, field, place, &text);
      else
        text = field->is_repeated() ? values->GetRepeatedString(message, field, i) : values->GetString(message, field);
      // Protobuf counts lines from 0 and gives -1 for an unknown place, so a stored line of 0
      // means that the place isn't known.
      const int line = lines.GetLocation(field, place).line;
      table.written[name].push_back({std::move(text), row, static_cast<size_t>(line + 1)});
    }
  }
}

void TextMistakes::AddError(int line, int, const std::string& what) {
  std::string hint;
  // After a forgotten brace the next "row" is read as a field of the row before. These hints
  // depend on protobuf's exact wording; if that differs, the mistake is still reported, just
  // without a hint.
  if (what.ends_with("has no field named \"row\".")) hint = " Is a } missing above?";
  if (what.starts_with("Interpreting non ascii")) hint = " Quotes are straight ones: \"";
  // At the end of the text the message stops after "got: ", and the hint completes the sentence.
  if (what == "Expected identifier, got: ") hint = "the end. Is a } missing?";
  mistakes_.push_back(file_ + ":" + std::to_string(line + 1) + ": " + what + hint);
}

const std::vector<TableText::Value>& TableText::At(const std::string& field) const {
  // Static, because a reference to it is returned.
  static const std::vector<Value> kNone;
  auto found = written.find(field);
  return found == written.end() ? kNone : found->second;
}

// All rows are one message whose only field is a list of them.
TableText ReadTableText(const std::string& text, const std::string& rowType, TextMistakes* mistakes) {
  const proto::Descriptor* row = proto::DescriptorPool::generated_pool()->FindMessageTypeByName(rowType);
  if (!row) Give("there is no schema of " + rowType);
  // Built on top of the generated pool, so that the new schema can refer to the compiled row type.
  // The pool must outlive the factory, and the factory the message, which the order of these
  // variables ensures.
  proto::DescriptorPool pool(proto::DescriptorPool::generated_pool());
  proto::FileDescriptorProto schema;
  schema.set_name("table.proto");
  schema.set_syntax("proto3");
  schema.add_dependency(row->file()->name());
  auto* table = schema.add_message_type();
  table->set_name("Table");
  auto* field = table->add_field();
  field->set_name("row");
  field->set_number(1);
  field->set_label(proto::FieldDescriptorProto::LABEL_REPEATED);
  field->set_type(proto::FieldDescriptorProto::TYPE_MESSAGE);
  // The leading dot marks a fully qualified name.
  field->set_type_name("." + rowType);
  const proto::Descriptor* type = pool.BuildFile(schema)->message_type(0);
  proto::DynamicMessageFactory factory(&pool);
  std::unique_ptr<proto::Message> rows(factory.GetPrototype(type)->New());
  proto::TextFormat::Parser parser;
  proto::TextFormat::ParseInfoTree lines;
  parser.WriteLocationsTo(&lines);
  if (mistakes) parser.RecordErrorsTo(mistakes);
  TableText read;
  // This descriptor belongs to the generated pool and not to the local one, so it stays valid
  // after the return.
  read.type = row;
  if (!parser.ParseFromString(text, rows.get())) {
    if (!mistakes) Give("a table of " + rowType + " is damaged");
    return read;
  }
  const auto* list = type->field(0);
  auto* all = rows->GetReflection();
  // Must run before FillWorlds: copied rows have no place in the text, and no tree would be found
  // for them.
  for (int i = 0; i < all->FieldSize(*rows, list); i++)
    Collect(all->GetRepeatedMessage(*rows, list, i), *lines.GetTreeForNested(list, i), "", static_cast<size_t>(i),
            read);
  FillWorlds(*rows, list);
  // Written rows come first and in order, so Value::row is also an index into rows.
  for (int i = 0; i < all->FieldSize(*rows, list); i++)
    read.rows.push_back(all->GetRepeatedMessage(*rows, list, i).SerializeAsString());
  return read;
}
