# Precompiled headers by a rule of our own: CMake's way hides the path from ccache, which then misses everything in
# another checkout. ccache takes the .sum file beside the header for the header itself.
execute_process(COMMAND dpkg-query -W libstdc++-*-dev libc6-dev libglm-dev libgtest-dev libgmock-dev
    OUTPUT_VARIABLE PACKAGE_VERSIONS ERROR_QUIET)
set(PRECOMPILED_SOURCE ${PROJECT_SOURCE_DIR}/cmake/Precompiled.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${PRECOMPILED_SOURCE})
file(SHA1 ${PRECOMPILED_SOURCE} PRECOMPILED_HASH)

# precompile(NAME FLAG...)
function(precompile name)
    file(CONFIGURE OUTPUT ${name}.pch.sum
        CONTENT "${CMAKE_CXX_COMPILER_VERSION} ${PRECOMPILED_HASH} ${COMMON_FLAGS} ${ARGN}\n${PACKAGE_VERSIONS}")
    add_custom_command(OUTPUT ${name}.pch
        COMMAND ${CMAKE_CXX_COMPILER} ${COMMON_FLAGS} ${ARGN} -fpch-instantiate-templates -Xclang -fno-pch-timestamp
                -MD -MF ${name}.pch.d -x c++-header ${PRECOMPILED_SOURCE} -o ${name}.pch
        DEPENDS ${PRECOMPILED_SOURCE} ${name}.pch.sum
        DEPFILE ${name}.pch.d
        COMMENT "Precompiling the ${name} header")
    add_custom_target(${name}-pch DEPENDS ${name}.pch)
endfunction()

function(use_precompiled target name)
    add_dependencies(${target} ${name}-pch)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${name}.pch")
    get_target_property(sources ${target} SOURCES)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${PROJECT_BINARY_DIR}/${name}.pch)
endfunction()
