// Checks what players earn and pay against what the code expects.
'use strict';
const fs = require('fs');

const tables = 'assets/tables/', baked = 'build/assets/';
const source = file => fs.readFileSync(tables + file, 'utf8');
const parse = text => JSON.parse(text.replace(/("(?:\\.|[^"\\])*")|\/\/.*/g, '$1'));
const table = name => parse(source(name + '.json'));

let faults = 0;
// The reported line is the first one that contains `word` in quotes.
function expect(isRight, file, word, problem) {
  if (isRight) return;
  faults++;
  const at = source(file).indexOf(`"${word}"`);
  const line = at < 0 ? '' : ':' + source(file).slice(0, at).split('\n').length;
  console.error(`${tables}${file}${line}: ${word} ${problem}`);
}
const expectKnown = (names, known, file) => names.forEach(name => expect(known.has(name), file, name, 'is unknown'));
const isRising = list => list.every((value, i) => i === 0 || value > list[i - 1]);
const repeated = list => list.filter((value, i) => list.indexOf(value) !== i);

const rows = table('fighters').filter(row => row.characterNameType);
const fighters = new Set(rows.map(row => row.characterNameType));
const pictures = new Set([baked, baked + 'portraits/'].flatMap(folder => fs.readdirSync(folder)
  .filter(file => file.endsWith('.atlas.json')).flatMap(file => Object.keys(parse(fs.readFileSync(folder + file, 'utf8')).regions))));

const shopFile = 'shop_characters.json', shop = table('shop_characters');
const nameOf = item => item.infos[0].characterNameType;
const item = name => shop.find(other => nameOf(other) === name) ?? {};
const achievements = table('achievements');

function checkShop() {
  const all = shop.flatMap(other => other.infos.map(info => info.characterNameType));
  expectKnown(all, fighters, shopFile);
  for (const name of fighters) expect(all.includes(name), shopFile, name, 'is missing');
  for (const name of repeated(all)) expect(false, shopFile, name, 'stands twice');
  for (const id of repeated(shop.map(other => other.shopItemID))) expect(false, shopFile, id, 'stands twice');
  expect(nameOf(shop.find(other => other.shopItemID === 'quillabent') ?? shop[0]) === 'Magician', shopFile, 'quillabent', 'must be the Magician, of the second lesson');
  expect(item('RobinHood').shopItemID === 'robinhood', shopFile, 'RobinHood', 'must be "robinhood", of the first lesson');
  expect(item('Magician').isPremium, shopFile, 'Magician', 'must be premium, for the first chest holds him');
  expect(shop.some(other => other.defaultCharacter), shopFile, 'defaultCharacter', 'is nobody');
  for (const other of shop) {
    const { shopItemID: id, lockedByAdsInfo: ads, upgradeInfo: upgrades = [] } = other;
    const isSpecial = ads || other.isInviteReward ||
      Object.keys(other).some(key => /Gift$|TournamentReward$/.test(key) && key !== 'isEventGift');
    upgrades.forEach((upgrade, i) => expect(upgrade.upgradeLevel === i + 1 && upgrade.priceGems > 0 &&
      upgrade.characterNameType === other.infos[i + 1]?.characterNameType, shopFile, id, 'has upgrades that don\'t fit its infos'));
    expect(other.infos.length === 1 + upgrades.length, shopFile, id, 'has a look without an upgrade');
    expect(!ads || ads.waitingTime > ads.timeBetweenFirstAndLastChainItem && ads.adsChainLenght > 0 && ads.totalAdsCount > 0, shopFile, id, 'needs videos and a wait');
    expect(other.isPremium || other.defaultCharacter || other.priceCoins > 0 && other.priceCoins % 10 === 0, shopFile, id, 'needs a price in tens');
    expect(!isSpecial || other.priceCoins >= 1000000, shopFile, id, 'isn\'t for sale: the buying hint, which looks at prices alone, would point at it');
  }
  for (const pack of table('shop_packs')) {
    expectKnown(pack.characters, new Set(shop.map(nameOf)), 'shop_packs.json');
    expect(pack.characters.length > 0 && !pack.characters.some(name => item(name).defaultCharacter), 'shop_packs.json', pack.shopItemID, 'can\'t be completed');
    expect(achievements.some(record => record.type === pack.achievementType && !record.isRepeating), 'shop_packs.json', pack.shopItemID, 'has no achievement that is reached once');
  }
  for (const { shopItemID, adsInfo } of table('bank_gems'))
    expect(adsInfo.adsChainLenght > 0 && adsInfo.waitingTime > adsInfo.timeBetweenFirstAndLastChainItem, 'bank_gems.json', shopItemID, 'needs videos and a wait');
}

function checkAchievements() {
  const file = 'achievements.json';
  for (const type of repeated(achievements.map(record => record.type))) expect(false, file, type, 'stands twice');
  for (const record of achievements) {
    const targets = record.targetValues ?? [];
    expect(isRising(targets) && !targets.includes(0), file, record.type, 'needs targets that rise');
    expect(record.iconSpriteName.length === Math.max(targets.length, 1), file, record.type, 'needs an icon for each level');
    expect(record.coinsAward > 0 && record.coinsAward % 5 === 0, file, record.type, 'must pay coins in fives');
    expectKnown(record.iconSpriteName, pictures, file);
  }
  for (const { typeAchievement, reachedLevelAchiviement } of table('achievements_screen')) {
    const record = achievements.find(other => other.type === typeAchievement);
    expect(record && (!record.targetValues || record.targetValues.includes(reachedLevelAchiviement)), 'achievements_screen.json', typeAchievement, 'has no such level');
  }
}

function checkChests() {
  for (const name of ['ChanceWeight', 'TournamentChanceWeight', 'AllFreeCharactersBoughtChanceWeight', 'UnfairUser']) {
    const file = `roulette${name}.txt`, lines = source(file).split('\n').filter(line => !line.includes('[@comment]'));
    expect(lines.length === 8 && lines.every(line => /^\d+$/.test(line)), file, 'weights', 'must be eight whole numbers without a line break at the end');
    expect(Number(lines[7]) > 1, file, 'weights', 'end with 1, which is never drawn');
    expect(lines[5] === '0' && lines[6] === '0', file, 'weights', 'allow one or two gems: doubled they pay less than a video in the bank');
  }
  expect(table('RouletteScreen').doubleRewardCounter === 2, 'RouletteScreen.json', 'doubleRewardCounter', 'must be 2, which is what is paid');
}

function checkGifts() {
  const file = 'GiftManager.json', gifts = table('GiftManager');
  gifts.giftsList.infoList.forEach((chain, week) => {
    expect(chain.giftInfos.length === 7 && chain.defaultGiftInfos.length === 7, file, 'infoList', `needs seven gifts and seven replacements in week ${week + 1}`);
    for (const [list, infos] of Object.entries(chain)) infos.forEach((gift, day) => {
      const place = `in week ${week + 1}, on day ${day + 1},`;
      expect(gift.type !== 'Viveze' || fighters.has(gift.giftCharacter) && list === 'giftInfos' && week * 7 + day <= 7, file, list, `${place} gives a fighter too late`);
      expect(!/Coins|Gems/.test(gift.type) || gift.coinsValue > 0 && gift.coinsValue % 5 === 0 && gift.coinsType >= 1 && gift.coinsType <= 4, file, list, `${place} needs an amount in fives and a size from 1 to 4`);
      expectKnown([gift.spriteName], pictures, file);
    });
  });
  for (const { inviteCharacter, inviteCharacterSpriteName, invitesNeededCount } of gifts.inviteGiftCharacters) {
    expect(item(inviteCharacter).isInviteReward && invitesNeededCount > 0, file, inviteCharacter, 'isn\'t given for invitations');
    expectKnown([inviteCharacterSpriteName], pictures, file);
  }
  for (const { lockedCharacter, dateWhenUnlocked } of gifts.lockedByTimerCharacters)
    expect(item(lockedCharacter).isLockedByTimer && /^\d{4}-\d\d-\d\d$/.test(dateWhenUnlocked), file, lockedCharacter, 'needs isLockedByTimer and a date');
  for (const [field, flag] of [['videoGiftCharacter', 'isVideoSpecialGift'], ['multiplayerGiftCharacter', 'isMultiplayerWinsGift'], ['tournamentGiftCharacter', 'isLegendaryTournamentReward']])
    expect(item(gifts[field])[flag], file, field, `is somebody without ${flag}`);
  expect(gifts.firstRewards.length > 0 && gifts.coinsReward % 5 === 0 && gifts.gemsReward > 0, file, 'firstRewards', 'must hold something');
}

function checkOffers() {
  const file = 'ProposalManager.json', offers = table('ProposalManager');
  expectKnown(offers.proposalsMenuPriority, new Set(['TryNew', 'Gift', 'FreeChest', 'SuperGift']), file);
  expect(offers.freeChestTimerDurations.length > 0, file, 'freeChestTimerDurations', 'is empty');
  for (const [key, value] of Object.entries(offers)) expect(!/^price|Price$/.test(key) || value > 0, file, key, 'is free');
  expect(offers.minProbabilityAfterMoreLife <= offers.maxProbabilityAfterMoreLife, file, 'minProbabilityAfterMoreLife', 'is above the highest');
  const easy = table('ShopManager').easyCharacters;
  expectKnown(easy, new Set(shop.map(nameOf)), 'ShopManager.json');
  expect(easy.length > 1, 'ShopManager.json', 'easyCharacters', 'must hold others than the player');
}

function checkTournaments() {
  const file = 'TournamentManager.json', tournaments = table('TournamentManager'), tiers = ['easy', 'medium', 'hard', 'boss'];
  for (const name of repeated(tiers.flatMap(tier => tournaments[tier + 'Enemies']))) expect(false, file, name, 'stands in two lists');
  for (const tier of tiers) {
    expectKnown(tournaments[tier + 'Enemies'], fighters, file);
    const hits = tournaments[tier + 'EnemiesHittingProbability'];
    expect(isRising(hits.map(row => row[0])) && hits.every(row => row[1] <= row[2] && row[2] <= 1), file, tier + 'EnemiesHittingProbability', 'needs shots that rise and chances up to 1');
  }
  for (const row of tournaments.availableTournamentSettings) {
    expect(row.health > 0 && row.healthIncreaseCoeff > 0, file, row.difficultType, 'needs health');
    for (const tier of tiers)
      expect(tournaments[tier + 'Enemies'].length > (row[tier + 'EnemiesCount'] ?? 0) + 1, file, row.difficultType, `has too few ${tier} opponents`);
  }
}

for (const check of [checkShop, checkAchievements, checkChests, checkGifts, checkOffers, checkTournaments]) check();
process.exit(faults ? 1 : 0);
