# Files of one folder that are compiled together, since half of the compiler's work goes into what they all include. What
# a file defines for itself must not have the name of something else in its folder.

option(BUNDLED "A whole build takes half the time, but a changed file takes its bundle along" OFF)

function(bundle target)
    if(NOT BUNDLED)
        return()
    endif()
    get_target_property(sources ${target} SOURCES)
    foreach(source ${sources})
        string(REGEX REPLACE ".*/src/([^/]*)/.*" "\\1" folder "${source}")
        math(EXPR number "${count_${folder}} + 0")
        math(EXPR count_${folder} "${number} + 1")
        math(EXPR bundle "${number} / 20")
        set_source_files_properties("${source}" PROPERTIES UNITY_GROUP "${folder}${bundle}")
    endforeach()
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    target_compile_options(${target} PRIVATE -Wno-shadow) # a parameter may be called as another file's function
endfunction()
