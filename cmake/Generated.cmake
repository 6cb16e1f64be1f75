# Code written by the build: message classes from schema/, record twins and page views.
set(GENERATED ${CMAKE_BINARY_DIR}/generated)
file(MAKE_DIRECTORY ${GENERATED})

file(GLOB_RECURSE protos CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/schema/*.proto)
set(schema_sources)
foreach(proto ${protos})
  string(REGEX REPLACE "\\.proto$" "" stem ${proto})
  add_custom_command(
    OUTPUT ${GENERATED}/${stem}.pb.cc ${GENERATED}/${stem}.pb.h
    COMMAND protobuf::protoc -I ${CMAKE_SOURCE_DIR} --cpp_out=${GENERATED} ${proto}
    DEPENDS ${protos}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM)
  list(APPEND schema_sources ${GENERATED}/${stem}.pb.cc)
endforeach()
if(schema_sources)
  add_library(schema OBJECT ${schema_sources})
  # Thousands of accessors: size counts here, not speed, and their warnings are not ours.
  target_compile_options(schema PRIVATE -w -O1 -g0)
  target_include_directories(schema SYSTEM PUBLIC ${GENERATED})
  target_link_libraries(schema PUBLIC protobuf::libprotobuf)
  set_property(GLOBAL APPEND PROPERTY whole_parts schema)
else()
  add_library(schema INTERFACE)
  target_link_libraries(schema INTERFACE protobuf::libprotobuf)
endif()
add_library(protobuf ALIAS protobuf::libprotobuf)

include(cmake/Twins.cmake)
