#pragma once

#include "core/SingletonComponent.h"
#include "duel/ForcedLocation.h"

#include <vector>

// Decides where the next match takes place: first the forced locations of this version, then chance without recent
// repeats.
class LocationsManager : public SingletonComponent<LocationsManager>
{
public:
    void Init();

    LocationType CurrentLocation(); // of the next match; chosen on the first read
    void SetCurrentLocation(LocationType type) { currentLocation = lastLocation = type; }
    Location* GetLocationPrefab();  // the template for the next match
    Location* Template(LocationType type);
    Location* GetLocation();        // a new one; the match after it chooses anew

    bool IsForcedLocationsShowed() const;
    bool IsNotForcedLocationsForNewUsersShowed() const; // the player is no newcomer any more
    const std::vector<LocationType>& ForcedLocationsTypes();

    // Template values
    std::vector<LocationType> locationTypes{LocationType::Desert, LocationType::Brooklyn, LocationType::Cemetry,
                                            LocationType::City, LocationType::Space};
    std::vector<ForcedLocation> forcedLocations;
    int32_t matchesWithoutForcedLocationsForNewUsers = 0;

private:
    LocationType ChooseFromBag();
    LocationType ChooseUnlikeTheLastTwo();
    LocationType ChooseForced();
    LocationType ChooseUnforced();
    size_t NextForcedIndex() const;
    void RememberForcedLocationsShowed() const;

    Ref<Location> locationTemplate; // the last one needed: the pictures of all would take too much memory
    LocationType currentLocation{}; // None: not chosen yet
    LocationType lastLocation{};
    std::vector<LocationType> possibleLocations; // first launch: left in the bag; later: the last two
    std::vector<LocationType> forcedLocationsTypes;
    std::vector<ForcedLocation> currentForcedLocations;

    REFLECT_IN_SOURCE(LocationsManager)
};
