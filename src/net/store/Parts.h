#pragma once
#include <google/protobuf/repeated_ptr_field.h>

#include <vector>

#include "lang/Pointers.h"

// The parts of a message as records of their own, which keep it.
template <class Message, class Part>
std::vector<Shared<Part>> PartsOf(const Shared<Message>& message, google::protobuf::RepeatedPtrField<Part>* parts) {
  std::vector<Shared<Part>> records;
  for (Part& part : *parts) records.push_back({message, &part});
  return records;
}
