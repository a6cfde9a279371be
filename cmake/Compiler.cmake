set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Thin archives only point to the object files.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <LINK_FLAGS> <OBJECTS>")

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${PROJECT_SOURCE_DIR}/cmake/compile)
endif()
add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=
  # Updates of the system give its headers other dates, and mostly the same content.
  -fpch-validate-input-files-content)
add_link_options(-fuse-ld=lld)

add_library(flags_common INTERFACE)
target_compile_options(flags_common INTERFACE
  -fwrapv -ffp-contract=off -g1
  -Wall -Wextra -Werror -Wno-unused-parameter)

add_library(flags INTERFACE)
target_link_libraries(flags INTERFACE flags_common)
target_compile_options(flags INTERFACE
  -O2
  # Without this failures that share a call are reported with line 0.
  "SHELL:-mllvm -enable-tail-merge=0")

set(checks -fsanitize=address,undefined,float-cast-overflow -fno-sanitize=null,alignment,vptr,object-size)
add_library(flags_checked INTERFACE)
target_link_libraries(flags_checked INTERFACE flags_common)
target_compile_options(flags_checked INTERFACE -O0 ${checks} -fno-sanitize-recover=all)
target_compile_definitions(flags_checked INTERFACE _GLIBCXX_ASSERTIONS)
target_link_options(flags_checked INTERFACE ${checks})
