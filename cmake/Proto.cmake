# The library "proto": the classes of all schema files under proto/. Users include "com/com_role.pb.h" and "Forward.h".
find_package(Protobuf REQUIRED)

set(generated ${PROJECT_BINARY_DIR}/generated)
file(GLOB_RECURSE schemas RELATIVE ${PROJECT_SOURCE_DIR}/proto CONFIGURE_DEPENDS proto/*.proto)
foreach(schema IN LISTS schemas)
  string(REGEX REPLACE "proto$" "pb" class ${schema})
  string(MAKE_C_IDENTIFIER ${class} id)
  set(optimized_for code_size)
  if(schema MATCHES "data/")
    set(optimized_for speed)  # the rows of tables: each start reads them all
  endif()
  add_custom_command(
    OUTPUT ${generated}/${class}.cc ${generated}/${class}.h
    COMMAND ${Protobuf_PROTOC_EXECUTABLE} --proto_path=proto --cpp_out=${optimized_for}:${generated} proto/${schema}
    COMMAND sed -i -f ${PROJECT_SOURCE_DIR}/cmake/members.sed ${generated}/${class}.h
    COMMAND awk -f ${PROJECT_SOURCE_DIR}/cmake/accessors.awk ${generated}/${class}.h
    # Several are compiled together, so each needs its own name for these.
    COMMAND sed -i "s/schemas\\b/&_${id}/; s/file_default_instances/&_${id}/" ${generated}/${class}.cc
    DEPENDS proto/${schema} cmake/members.sed cmake/accessors.awk
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Generating ${class}.h"
    VERBATIM)
  list(APPEND proto_sources ${generated}/${class}.cc)
  list(APPEND proto_headers ${class}.h)
endforeach()

list(JOIN proto_headers "\n" lines)
file(CONFIGURE OUTPUT ${generated}/headers.txt CONTENT "${lines}\n" @ONLY)
list(TRANSFORM proto_headers PREPEND ${generated}/)
add_custom_command(
  OUTPUT ${generated}/Forward.h
  COMMAND ${PROJECT_SOURCE_DIR}/cmake/forward.sh
  DEPENDS ${generated}/headers.txt ${proto_headers} cmake/forward.sh
  WORKING_DIRECTORY ${generated}
  COMMENT "Declaring all message classes"
  VERBATIM)

add_library(proto STATIC cmake/Empty.cpp ${generated}/Forward.h ${proto_sources})
set_target_properties(proto PROPERTIES UNITY_BUILD ON)
target_include_directories(proto SYSTEM PUBLIC ${generated})
target_compile_options(proto PRIVATE -O1 -w)
target_link_libraries(proto PUBLIC protobuf::libprotobuf)
target_precompile_headers(proto PRIVATE
  <google/protobuf/map_entry.h> <google/protobuf/map_field_inl.h> <google/protobuf/message.h>
  <google/protobuf/reflection_ops.h> <google/protobuf/wire_format.h>)
