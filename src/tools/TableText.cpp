#include "tools/TableText.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/text_format.h>

namespace proto = google::protobuf;

// The world comes in seven difficulties. Where nobody has written rows for one, it has those of the one before.
static void FillWorlds(proto::Message& table, const proto::FieldDescriptor* rows) {
  constexpr int32 kWorlds = 7;
  const auto* world = rows->message_type()->FindFieldByName("difficulty_id");
  if (!world) return;
  auto* list = table.GetReflection();
  std::vector<int> before;
  for (int32 difficulty = 0; difficulty < kWorlds; difficulty++) {
    std::vector<int> own;
    for (int i = 0; i < list->FieldSize(table, rows); i++) {
      const auto& row = list->GetRepeatedMessage(table, rows, i);
      if (row.GetReflection()->GetInt32(row, world) == difficulty) own.push_back(i);
    }
    if (own.empty())
      for (int i : before) {
        own.push_back(list->FieldSize(table, rows));
        auto* row = list->AddMessage(&table, rows);
        row->CopyFrom(list->GetRepeatedMessage(table, rows, i));
        row->GetReflection()->SetInt32(row, world, difficulty);
      }
    before = std::move(own);
  }
}

// All rows are one message whose only field is a list of them.
std::vector<std::string> ReadTableText(const std::string& text, const std::string& rowType,
                                       proto::io::ErrorCollector* mistakes) {
  const proto::Descriptor* row = proto::DescriptorPool::generated_pool()->FindMessageTypeByName(rowType);
  if (!row) Give("there is no schema of " + rowType);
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
  field->set_type_name("." + rowType);
  const proto::Descriptor* type = pool.BuildFile(schema)->message_type(0);
  proto::DynamicMessageFactory factory(&pool);
  std::unique_ptr<proto::Message> rows(factory.GetPrototype(type)->New());
  proto::TextFormat::Parser parser;
  if (mistakes) parser.RecordErrorsTo(mistakes);
  std::vector<std::string> read;
  if (!parser.ParseFromString(text, rows.get())) {
    if (!mistakes) Give("a table of " + rowType + " is damaged");
    return read;
  }
  const auto* list = type->field(0);
  FillWorlds(*rows, list);
  for (int i = 0; i < rows->GetReflection()->FieldSize(*rows, list); i++)
    read.push_back(rows->GetReflection()->GetRepeatedMessage(*rows, list, i).SerializeAsString());
  return read;
}
