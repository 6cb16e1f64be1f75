# In-memory twins of the player records and their converters, written by tools/twingen from schema/records and
# schema/net into build/generated/twins.
file(GLOB twin_protos CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}
     ${CMAKE_SOURCE_DIR}/schema/records/*.proto ${CMAKE_SOURCE_DIR}/schema/net/*.proto)
list(REMOVE_ITEM twin_protos schema/records/options.proto schema/net/server.proto)

add_executable(twingen ${CMAKE_SOURCE_DIR}/tools/twingen/main.cpp ${GENERATED}/schema/records/options.pb.cc)
target_link_libraries(twingen PRIVATE rules_for_own_code protobuf::libprotoc protobuf::libprotobuf)

set(twin_headers ${GENERATED}/twins/SGUtils.h)
set(twin_sources)
foreach(proto ${twin_protos})
  get_filename_component(stem ${proto} NAME_WE)
  list(APPEND twin_headers ${GENERATED}/twins/${stem}.h)
  list(APPEND twin_sources ${GENERATED}/twins/${stem}.cpp ${GENERATED}/twins/${stem}.fields.cpp)
endforeach()
add_custom_command(
  OUTPUT ${twin_headers} ${twin_sources}
  COMMAND protobuf::protoc -I ${CMAKE_SOURCE_DIR} --plugin=protoc-gen-twins=$<TARGET_FILE:twingen>
          --twins_out=${GENERATED} ${twin_protos}
  DEPENDS ${twin_protos} twingen
  WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM)

add_library(twins OBJECT ${twin_headers} ${twin_sources})
target_link_libraries(twins PUBLIC rules_for_own_code engine_scene schema)
target_compile_options(twins PRIVATE -g0)
set_property(GLOBAL APPEND PROPERTY whole_parts twins)
