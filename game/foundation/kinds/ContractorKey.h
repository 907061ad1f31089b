// Who gives or receives a job. The keys are ids, stored by number; players see the names of the contractors' records.
#pragma once

#include "game/Game.h"

namespace game {

// clang-format off
enum class ContractorKey {
    // The position in this list is the stored number: Default is 0, Zider 1, Mick 4. Add a new key
    // at the end only. One put in front of Mick would take over the number 4, and whatever was
    // stored for Mick would then mean the new key. For the same reason a key that is no longer
    // needed can't just be taken out.
    Default, Zider, Theresa, Policeman, Mick, Hotelier, Baron, Albin, Tourist, Workers, Brumm, Major, Nel, Redrick, Zed,
    Manor, WesternCenter, Hotel, TheresaWorkshop, CityHall, BrRd_WBC_EWE_Water, SoFar, POP_FarmerHe, POP_FarmerShe,
    Sheeps_E99_002, POP_Scrapyard, POP_Theresa, POP_Mick, POP_Grocery, POP_Library, POP_Paper, POP_Baron, POP_Medical,
    POP_LogisticCentre, Station_HotelHub, Tunnel_RailwayH, Tunnel_RailwayF, Censorship, ScrapyardTrainZone, ForestHeart,
    ZTruckDen, Bunker, MansionHotelier, GameStart, HotelEmpty, Statue, MedicalCentre, Sheeps_Road, Road_Splash,
    Road_MudRd, Road_Hill, Road_Mud, Zider_WLC_Zider, Zider_WFZ_Zider, Zider_WFZ_Van, POP_Hotel, Egon, Multiple,
    Chickens, ScrapmachineN, ScrapmachineS, ScrapmachineW, WorkersPOP
};
// Repeats the members above in the same order. Both lists have to be changed together.
DESCRIBE_ENUM(ContractorKey,
    Default, Zider, Theresa, Policeman, Mick, Hotelier, Baron, Albin, Tourist, Workers, Brumm, Major, Nel, Redrick, Zed,
    Manor, WesternCenter, Hotel, TheresaWorkshop, CityHall, BrRd_WBC_EWE_Water, SoFar, POP_FarmerHe, POP_FarmerShe,
    Sheeps_E99_002, POP_Scrapyard, POP_Theresa, POP_Mick, POP_Grocery, POP_Library, POP_Paper, POP_Baron, POP_Medical,
    POP_LogisticCentre, Station_HotelHub, Tunnel_RailwayH, Tunnel_RailwayF, Censorship, ScrapyardTrainZone, ForestHeart,
    ZTruckDen, Bunker, MansionHotelier, GameStart, HotelEmpty, Statue, MedicalCentre, Sheeps_Road, Road_Splash,
    Road_MudRd, Road_Hill, Road_Mud, Zider_WLC_Zider, Zider_WFZ_Zider, Zider_WFZ_Van, POP_Hotel, Egon, Multiple,
    Chickens, ScrapmachineN, ScrapmachineS, ScrapmachineW, WorkersPOP)
// clang-format on

} // namespace game
