# The order of the house. A folder includes and links only folders of a lower row, never one of its own. A slash at the
# end: each folder in it is one of the row.
set(VOSK_ROWS
    "platform"
    "core protocol"
    "libs"
    "gamedata net"
    "startup"
    "client"
    "rules"
    "ui"
    "login world"
    "hud views"
    "features/ tools/"
    "practice"
    "app")

function(vosk_row_of folder out)
    set(row 0)
    foreach(names IN LISTS VOSK_ROWS)
        string(REPLACE " " ";" names "${names}")
        foreach(name IN LISTS names)
            string(REGEX REPLACE "/$" "" name "${name}")
            if(folder STREQUAL name OR folder MATCHES "^${name}/")
                set(${out} ${row} PARENT_SCOPE)
                return()
            endif()
        endforeach()
        math(EXPR row "${row} + 1")
    endforeach()
    message(FATAL_ERROR "${folder} has no row in cmake/Folders.cmake")
endfunction()

# vosk_folder([IN folder] [USES folder...] [LIBRARIES library...] [SOURCES generated-file...] [TEST_USES folder...]
#             [TEST_SOURCES file...] [SHARDS number])
#
# Makes the library of the current folder, or of one in it, from every .cpp there and below. Files named *Test.cpp become its test
# program, *Benchmark.cpp its benchmark program. The library is a set of objects, so a file that only registers itself
# is never dropped by the linker. Test sources are what tests and benchmarks share. Shards are parts of the test program
# that run side by side.
function(vosk_folder)
    cmake_parse_arguments(ARG "" "IN;SHARDS" "USES;LIBRARIES;TEST_USES;TEST_SOURCES;TEST_LIBRARIES;BENCHMARK_LIBRARIES;SOURCES;SKIP" ${ARGN})
    set(root ${CMAKE_CURRENT_SOURCE_DIR})
    if(ARG_IN)
        string(APPEND root /${ARG_IN})
    endif()
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR} ${root})
    string(REPLACE "/" "_" name ${folder})

    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${root}/*.cpp)
    foreach(skipped IN LISTS ARG_SKIP ARG_TEST_SOURCES)
        list(FILTER sources EXCLUDE REGEX "${root}/${skipped}")
    endforeach()
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    set(benchmarks ${sources})
    list(FILTER benchmarks INCLUDE REGEX "Benchmark\\.cpp$")
    list(FILTER sources EXCLUDE REGEX "(Test|Benchmark)\\.cpp$")
    if(NOT sources AND NOT ARG_SOURCES)
        set(sources ${PROJECT_SOURCE_DIR}/cmake/Empty.cpp)
    endif()

    add_library(${name} OBJECT ${sources} ${ARG_SOURCES})
    target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR} ${PROJECT_BINARY_DIR}/generated)
    target_link_libraries(${name} PUBLIC ${ARG_LIBRARIES})
    vosk_standard_headers(${name})

    vosk_row_of(${folder} row)
    set(below ${name})
    foreach(used IN LISTS ARG_USES)
        vosk_row_of(${used} usedRow)
        if(NOT usedRow LESS row)
            message(FATAL_ERROR "${folder} may not use ${used}: it stands in the same row or a later one")
        endif()
        string(REPLACE "/" "_" used ${used})
        get_target_property(usedBelow ${used} VOSK_BELOW)
        list(APPEND below ${usedBelow})
        target_link_libraries(${name} PUBLIC ${used})
    endforeach()
    list(REMOVE_DUPLICATES below)
    set_target_properties(${name} PROPERTIES VOSK_BELOW "${below}")

    if(tests)
        vosk_program(${name}_tests ${folder} ${tests} ${ARG_TEST_SOURCES})
        target_link_libraries(${name}_tests PRIVATE gtest gmock gtest_main pthread ${ARG_TEST_LIBRARIES})
        set(tested)
        foreach(used IN LISTS ARG_TEST_USES)
            string(REPLACE "/" "_" used ${used})
            get_target_property(usedBelow ${used} VOSK_BELOW)
            list(APPEND tested ${usedBelow})
        endforeach()
        list(REMOVE_DUPLICATES tested)
        list(REMOVE_ITEM tested ${below})
        target_link_libraries(${name}_tests PRIVATE ${tested})
        if(ARG_SHARDS)
            foreach(shard RANGE 1 ${ARG_SHARDS})
                math(EXPR index "${shard} - 1")
                vosk_test(${folder}-${shard} ${name}_tests GTEST_TOTAL_SHARDS=${ARG_SHARDS} GTEST_SHARD_INDEX=${index})
            endforeach()
        else()
            vosk_test(${folder} ${name}_tests)
        endif()
    endif()
    # Each header compiles alone: its .cpp includes it first, and one without gets a file that does.
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${root}/*.h)
    set(lonely)
    foreach(header IN LISTS headers)
        string(REGEX REPLACE "\\.h$" "" stem ${header})
        file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR} ${header})
        if(NOT EXISTS ${stem}.cpp)
            file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/headers/${path}.cpp CONTENT "#include \"${path}\"\n")
            list(APPEND lonely ${PROJECT_BINARY_DIR}/headers/${path}.cpp)
        endif()
    endforeach()
    if(lonely)
        add_library(${name}_headers OBJECT ${lonely})
        target_link_libraries(${name}_headers PRIVATE ${name})
    endif()

    if(benchmarks)
        vosk_program(${name}_benchmarks ${folder} ${benchmarks} ${ARG_TEST_SOURCES})
        target_link_libraries(${name}_benchmarks PRIVATE benchmark benchmark_main pthread ${tested}
                              ${ARG_BENCHMARK_LIBRARIES})
        set_target_properties(${name}_benchmarks PROPERTIES EXCLUDE_FROM_ALL ON)
    endif()
endfunction()

function(vosk_test test program)
    add_test(NAME ${test} COMMAND ${program} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set_tests_properties(${test} PROPERTIES TIMEOUT 2400 ENVIRONMENT "${ARGN}")
endfunction()

# vosk_siblings([USES folder...]) makes a library of each folder in the current one, and one by which others use them all.
function(vosk_siblings)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    string(REPLACE "/" "_" name ${folder})
    add_library(${name} OBJECT ${PROJECT_SOURCE_DIR}/cmake/Empty.cpp)
    set(below ${name})
    string(REPLACE "/" "_" used "${ARG_USES}")
    foreach(target IN LISTS used)
        get_target_property(targetBelow ${target} VOSK_BELOW)
        list(APPEND below ${targetBelow})
    endforeach()
    file(GLOB siblings CONFIGURE_DEPENDS LIST_DIRECTORIES true RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *)
    foreach(sibling IN LISTS siblings)
        if(IS_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR}/${sibling})
            vosk_folder(IN ${sibling} USES ${ARG_USES})
            list(APPEND below ${name}_${sibling})
            target_link_libraries(${name} PUBLIC ${name}_${sibling})
        endif()
    endforeach()
    list(REMOVE_DUPLICATES below)
    set_target_properties(${name} PROPERTIES VOSK_BELOW "${below}")
endfunction()

# A program from its own files and every object of a folder and of all folders that it uses.
function(vosk_program program folder)
    string(REPLACE "/" "_" name ${folder})
    get_target_property(below ${name} VOSK_BELOW)
    add_executable(${program} ${ARGN})
    vosk_standard_headers(${program})
    target_link_libraries(${program} PRIVATE ${below})
endfunction()
