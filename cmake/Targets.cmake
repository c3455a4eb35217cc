# How a folder becomes a target.

# A wall is an include path that shows only some folders of src/: what is not behind it cannot be included.
function(tessarine_wall name)
    set(root ${PROJECT_BINARY_DIR}/walls/${name})
    foreach(folder IN LISTS ARGN)
        get_filename_component(parent ${root}/${folder} DIRECTORY)
        file(MAKE_DIRECTORY ${parent})
        file(CREATE_LINK ${PROJECT_SOURCE_DIR}/src/${folder} ${root}/${folder} SYMBOLIC)
    endforeach()
    add_library(${name}_wall INTERFACE)
    target_include_directories(${name}_wall INTERFACE ${root})
endfunction()

# Sets `variable` to the sources below a folder or, where they are compiled in batches, to files that include them. Those
# that match a further argument are left out.
function(tessarine_sources variable folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    if(ARGN)
        list(FILTER sources EXCLUDE REGEX "${ARGN}")
    endif()
    if(TESSARINE_BATCHES)
        tessarine_batches(sources ${folder})
    endif()
    set(${variable} ${sources} PARENT_SCOPE)
endfunction()

set(FILES_IN_BATCH 12)

function(tessarine_batches variable folder)
    file(RELATIVE_PATH name ${PROJECT_SOURCE_DIR} ${folder})
    set(output ${PROJECT_BINARY_DIR}/batches/${name})
    set(count 0)
    foreach(source IN LISTS ${variable})
        math(EXPR number "${count} / ${FILES_IN_BATCH}")
        math(EXPR count "${count} + 1")
        file(RELATIVE_PATH path ${output} ${source})
        string(APPEND batch_${number} "#include \"${path}\"\n")
    endforeach()
    set(batches)
    foreach(index RANGE ${number})
        file(CONFIGURE OUTPUT ${output}/${index}.cpp CONTENT "${batch_${index}}")
        list(APPEND batches ${output}/${index}.cpp)
    endforeach()
    set(${variable} ${batches} PARENT_SCOPE)
endfunction()

# Gives a target the common libraries and a precompiled header that is built once: theirs, unless another is named.
function(tessarine_common target)
    set(header common_header)
    if(ARGN)
        set(header ${ARGN})
    endif()
    target_link_libraries(${target} PRIVATE common_libraries)
    target_precompile_headers(${target} REUSE_FROM ${header})
endfunction()

add_library(common_libraries INTERFACE)
target_link_libraries(common_libraries INTERFACE fmt::fmt nlohmann_json::nlohmann_json glm::glm Threads::Threads)

set(COMMON_HEADERS
    <algorithm> <array> <cmath> <coroutine> <cstdint> <deque> <functional> <list> <map> <memory> <numeric> <optional>
    <span> <stdexcept> <string> <string_view> <unordered_map> <utility> <variant> <vector>
    <fmt/format.h> <glm/glm.hpp> <glm/gtc/quaternion.hpp> <nlohmann/json_fwd.hpp>)
set(SCENE_HEADERS
    <engine/animation/Animator.h> <engine/animation/Tween.h> <engine/assets/Asset.h> <engine/assets/Resources.h>
    <engine/core/Event.h> <engine/core/Log.h> <engine/reflect/Fields.h> <engine/scene/SceneObject.h>
    <engine/time/Clock.h> <engine/ui/Image.h> <engine/ui/Label.h> <engine/ui/controls/Button.h>
    <engine/util/OrderedMap.h> <engine/util/Text.h>)

file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/Empty.cpp CONTENT "")
add_library(common_header OBJECT ${PROJECT_BINARY_DIR}/Empty.cpp)
target_link_libraries(common_header PRIVATE common_libraries)
target_precompile_headers(common_header PRIVATE ${COMMON_HEADERS})
