# The content build: recipes are cooked step by step, then everything is packed into bundles beside the programs.
set(CONTENT ${PROJECT_SOURCE_DIR}/content)

# find_inputs(NAME GLOB...): sets "inputs". Their names are one too, for a file that goes or moves makes nothing newer.
function(find_inputs name)
    find_files(inputs ${ARGN})
    file(CONFIGURE OUTPUT cooked/${name}.inputs CONTENT "${inputs}")
    set(inputs ${inputs} ${PROJECT_BINARY_DIR}/cooked/${name}.inputs PARENT_SCOPE)
endfunction()

# cook_step(NAME GLOB... [CODE GLOB...]): a step of tools/cook, run again when a file below content/ that matches has
# changed, or the tool. A slow step names the sources that it runs, and the rest of the tool may change freely.
function(cook_step name)
    cmake_parse_arguments(step "" "" CODE ${ARGN})
    list(TRANSFORM step_UNPARSED_ARGUMENTS PREPEND ${CONTENT}/)
    find_inputs(${name} ${step_UNPARSED_ARGUMENTS} ${step_CODE})
    if(NOT step_CODE)
        list(APPEND inputs cook)
    endif()
    add_custom_command(OUTPUT cooked/${name}.done
        COMMAND cook ${name} ${CONTENT} cooked/${name}
        COMMAND ${CMAKE_COMMAND} -E touch cooked/${name}.done
        DEPENDS ${inputs}
        COMMENT "Cooking ${name}"
        VERBATIM)
    set(COOKED ${COOKED} cooked/${name}.done PARENT_SCOPE)
endfunction()

find_file(SOUND_FONT FluidR3_GM.sf2 PATH_SUFFIXES share/sounds/sf2 share/soundfonts REQUIRED)
set_property(SOURCE tools/cook/synth/Scores.cpp PROPERTY COMPILE_DEFINITIONS SOUND_FONT="${SOUND_FONT}")

# The steps.
cook_step(texts text/*)
cook_step(models recipes/models/*)
cook_step(photos recipes/models/* recipes/photos.txt)
cook_step(lands recipes/models/* recipes/lands/* recipes/countryside.txt)
set(SYNTHESISER tools/cook/synth/* engine/maths/Filter.h engine/maths/Ear.h engine/content/Sound*)
cook_step(maps recipes/models/* recipes/lands/* recipes/countryside.txt)
cook_step(sounds recipes/sounds/*.txt CODE ${SYNTHESISER})
cook_step(music recipes/music/*.txt recipes/music/*.abc CODE ${SYNTHESISER})

find_inputs(pack ${CONTENT}/scenes/* ${CONTENT}/templates/* ${CONTENT}/data/*)
add_custom_command(OUTPUT data/built-in.bundle
    COMMAND cook pack ${CONTENT} cooked data
    DEPENDS cook ${COOKED} ${inputs}
    COMMENT "Packing the content"
    VERBATIM)
add_custom_command(OUTPUT data/sounds.bundle
    COMMAND cook pack-samples cooked data
    COMMAND ${CMAKE_COMMAND} -E copy ${CONTENT}/recipes/music/NOTICE data/NOTICE
    DEPENDS cooked/sounds.done cooked/music.done ${CONTENT}/recipes/music/NOTICE
    COMMENT "Packing the samples"
    VERBATIM)

# Recorded runs ship as they are, with a list of their fragments.
file(GLOB fragments CONFIGURE_DEPENDS ${CONTENT}/autoplay/*/*.sav)
list(TRANSFORM fragments REPLACE "^.*/autoplay/" "" OUTPUT_VARIABLE manifest)
list(JOIN manifest "\n" manifest)
file(CONFIGURE OUTPUT cooked/manifest.txt CONTENT "${manifest}\n")
add_custom_command(OUTPUT data/Autoplay/manifest.txt
    COMMAND ${CMAKE_COMMAND} -E rm -rf data/Autoplay
    COMMAND ${CMAKE_COMMAND} -E copy_directory ${CONTENT}/autoplay data/Autoplay
    COMMAND ${CMAKE_COMMAND} -E copy cooked/manifest.txt data/Autoplay
    DEPENDS ${fragments} ${PROJECT_BINARY_DIR}/cooked/manifest.txt
    COMMENT "Copying the recorded runs"
    VERBATIM)
add_custom_target(bundles DEPENDS data/sounds.bundle data/built-in.bundle data/Autoplay/manifest.txt)
