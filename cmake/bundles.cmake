# Compiles up to 20 files of a folder together, since half of the compiler's work goes into the headers that they all
# include. So whatever a file defines for itself needs a name that is unique in its folder.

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
    target_compile_options(${target} PRIVATE -Wno-shadow) # a parameter may have the name of another file's function
endfunction()
