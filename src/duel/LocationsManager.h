#pragma once

#include "core/SingletonComponent.h"
#include "duel/ForcedLocation.h"

#include <vector>

// Chooses the location of the next match: a forced one (see ForcedLocation), or a random one.
class LocationsManager : public SingletonComponent<LocationsManager>
{
public:
    void Init();

    LocationType CurrentLocation(); // of the next match; chosen on the first read
    void SetCurrentLocation(LocationType type) { currentLocation = lastLocation = type; }
    Location* GetLocationPrefab();  // the template for the next match
    Location* Template(LocationType type);
    Location* GetLocation();        // creates the location; the next match chooses again

    bool IsForcedLocationsShowed() const;
    bool IsNotForcedLocationsForNewUsersShowed() const; // true: the player isn't new any more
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

    Ref<Location> locationTemplate; // only one is kept, to save memory
    LocationType currentLocation{}; // None: not chosen yet
    LocationType lastLocation{};
    std::vector<LocationType> possibleLocations; // first launch: not yet played; later: the last two random choices
    std::vector<LocationType> forcedLocationsTypes;
    std::vector<ForcedLocation> currentForcedLocations;

    REFLECT_IN_SOURCE(LocationsManager)
};
