# View classes of the pages, written by tools/viewgen from content/pages: content/pages/uibag/UIBag.xml is included as
# "views/uibag/UIBag.h".
file(GLOB_RECURSE pages CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/content/pages ${CMAKE_SOURCE_DIR}/content/pages/*.xml)
file(GLOB_RECURSE page_inputs CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/pages/*.xml
  ${CMAKE_SOURCE_DIR}/content/theme/* ${CMAKE_SOURCE_DIR}/content/icons/*)
# A widget's header is looked up by its class.
file(GLOB_RECURSE page_headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/engine/ui/*.h ${CMAKE_SOURCE_DIR}/game/*.h)

set(view_headers)
set(view_sources)
foreach(page ${pages})
  string(REGEX REPLACE "\\.xml$" "" stem ${page})
  list(APPEND view_headers ${GENERATED}/views/${stem}.h)
  list(APPEND view_sources ${GENERATED}/views/${stem}.cpp)
  get_filename_component(folder ${page} DIRECTORY)
  string(MAKE_C_IDENTIFIER "${folder}" group)
  set_source_files_properties(${GENERATED}/views/${stem}.cpp PROPERTIES UNITY_GROUP ${group})
endforeach()

if(pages)
  add_custom_command(
    OUTPUT ${view_headers} ${view_sources}
    COMMAND viewgen ${CMAKE_SOURCE_DIR} ${GENERATED}
    DEPENDS viewgen ${page_inputs} ${page_headers}
    COMMENT "Writing the views of the pages" VERBATIM)
  add_library(views OBJECT ${view_sources} ${view_headers})
  target_link_libraries(views PUBLIC rules_for_own_code engine_ui engine_world engine_sound engine_net engine_script schema twins
    OpenSSL::Crypto nlohmann_json::nlohmann_json)
  # Hundreds of small sources with the same headers: those of one folder are compiled together.
  set_target_properties(views PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  target_precompile_headers(views PRIVATE ${CMAKE_SOURCE_DIR}/game/player/Common.h)
  hurry_when_quick(views)
  set_property(GLOBAL APPEND PROPERTY whole_parts views)
else()
  add_library(views INTERFACE)
endif()
