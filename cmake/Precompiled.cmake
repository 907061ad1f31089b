# Precompiled headers by a rule of our own: CMake's way hides the path from ccache, which then misses everything in
# another checkout. ccache takes the .sum file beside the header for the header itself.
set(PRECOMPILED_SOURCE ${PROJECT_SOURCE_DIR}/cmake/Precompiled.h)

# precompile(NAME FLAG...)
function(precompile name)
    set(compile ${CMAKE_CXX_COMPILER} ${COMMON_FLAGS} ${ARGN} -I${PROJECT_SOURCE_DIR} -x c++-header ${PRECOMPILED_SOURCE})
    add_custom_command(OUTPUT ${name}.pch
        BYPRODUCTS ${name}.pch.sum
        COMMAND ${compile} -E -dD | sed "s|${PROJECT_SOURCE_DIR}/||" | sha1sum > ${name}.pch.sum
        COMMAND ${compile} -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${name}.pch.d -o ${name}.pch
        DEPENDS ${PRECOMPILED_SOURCE}
        DEPFILE ${name}.pch.d
        COMMENT "Precompiling the ${name} header"
        VERBATIM)
    add_custom_target(${name}-pch DEPENDS ${name}.pch)
endfunction()

function(use_precompiled target name)
    add_dependencies(${target} ${name}-pch)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${name}.pch")
    get_target_property(sources ${target} SOURCES)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${PROJECT_BINARY_DIR}/${name}.pch)
endfunction()
