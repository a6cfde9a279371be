#include "tools/TableText.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/text_format.h>

namespace proto = google::protobuf;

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
  for (int i = 0; i < rows->GetReflection()->FieldSize(*rows, list); i++)
    read.push_back(rows->GetReflection()->GetRepeatedMessage(*rows, list, i).SerializeAsString());
  return read;
}
