#pragma once

#include "duel/LevelObject.h"

#include <map>

enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class Bird;
class Character;
class CharacterBase;
class GUICharacter;
class ShopItemCharacter;
struct ShopItemCharacterInfo;
class WeaponGeneral;

// The catalogue of templates that matches and menus are made from, and the store of who is selected to fight. What
// comes from tables is made when it is first asked for, so that a match loads no more than its two fighters.
class ObjectsSpawner : public Component
{
public:
    static ObjectsSpawner* Instance(); // the levels manager's
    void Init();

    LevelObject* GetObject(LevelObjectType type); // templates; a missing type throws
    LevelObject* CreateObject(LevelObjectType type);
    Bird* GetBird(); // a template of any kind
    Bird* CreateBird();
    WeaponGeneral* GetWeapon(WeaponType type);
    WeaponGeneral* WeaponByType(WeaponType type); // a new weapon
    CharacterBase* RandomAppleBoyCharacter();

    Character* GetCharacter(CharacterNameType type); // a template, or none
    GUICharacter* GetGUICharacter(CharacterNameType type); // a template too; none for None
    ShopItemCharacter* GetShopItemCharacter(CharacterNameType type);
    const std::vector<CharacterNameType>& CharactersNameTypes();
    // Guests whom the computer plays now and then
    float SpecialEnemyChance() const { return specialEnemyChance; }
    const std::vector<CharacterNameType>& SpecialEnemyCharacters() const { return specialEnemyCharacters; }
    const std::vector<Ref<ShopItemCharacter>>& Characters(); // those that can be had
    SceneObject* RandomGroundDecal();                        // a new one; none without templates
    std::string GetCharacterLocalizedName(CharacterNameType type);
    std::string GetCharacterLocalizedDescription(CharacterNameType type);
    std::string GetCharacterLocalizedWeaponDescription(CharacterNameType type);
    CharacterNameType CharacterNameTypeByProductID(std::string_view id);

    // Who fights: templates, and the stored choices
    Character* FirstSelectedCharacter() const { return firstSelectedCharacter; }
    Character* SecondSelectedCharacter() const { return secondSelectedCharacter; }
    void SetFirstSelectedCharacter(CharacterNameType type);
    void SetSecondSelectedCharacter(CharacterNameType type);
    CharacterNameType FirstSelectedCharacterNameType();
    CharacterNameType SecondSelectedCharacterNameType();
    CharacterNameType BeforeTrySelectedCharacterNameType();
    void SetFirstSelectedCharacterNameType(CharacterNameType type); // stored alone, without selecting the template
    void SetSecondSelectedCharacterNameType(CharacterNameType type);
    void SetBeforeTrySelectedCharacterNameType(CharacterNameType type);
    std::string FirstSelectedCharacterID() const; // of the product
    std::string SecondSelectedCharacterID() const;
    std::string BeforeTrySelectedCharacterID() const;
    void SetFirstSelectedCharacterID(const std::string& id);
    void SetSecondSelectedCharacterID(const std::string& id);
    void SetBeforeTrySelectedCharacterID(const std::string& id);

    CharacterNameType FirstCharacterDoubleType{}, SecondCharacterDoubleType{}, CharacterWinnerDoubleActiveType{};
    // Of a group, the one who was drawn: "fighters/73b"; else empty
    std::string FirstCharacterLook, SecondCharacterLook;
    bool IsFirstcharacterWin = false;

private:
    Character* FighterOf(CharacterNameType type); // one of a group, if it stands for one
    void ForgetUnselectedCharacters();
    const ShopItemCharacterInfo* ShopInfo(CharacterNameType type);
    CharacterNameType StoredSelection(const std::string& key);

    // Template values
    std::vector<Ref<LevelObject>> objectsPrefabs;
    std::vector<Ref<Bird>> birdsPrefabs; // none: the usual one
    std::vector<Ref<SceneObject>> groundDecals;
    float specialEnemyChance = 0; // 0 to 1
    std::vector<CharacterNameType> specialEnemyCharacters;

    std::map<LevelObjectType, Ref<LevelObject>> objectsMap;
    std::map<CharacterNameType, Ref<Character>> allCharacters;
    std::map<CharacterNameType, Ref<GUICharacter>> allGUICharacters;
    std::vector<CharacterNameType> charactersNameTypes;
    Ref<Character> firstSelectedCharacter, secondSelectedCharacter;

    REFLECT(ObjectsSpawner, objectsPrefabs, birdsPrefabs, groundDecals, specialEnemyChance, specialEnemyCharacters)
};
