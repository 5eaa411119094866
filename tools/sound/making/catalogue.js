// What the game reads: categories hold items (the keys), items hold takes. What a record leaves out has its default.
export const musicKeys = ['theme_main', 'theme_result_screen', 'theme_menu_screen', 'theme_menu_screen_radio'];

export const fileOf = ({ key, variant }) => `${key}_${variant}.ogg`;

// `lengths`: seconds by file.
export function catalogue(takes, lengths) {
  const categories = { Music: {}, UI: {}, InGame: {} };
  for (const key of musicKeys) // loaded only when it plays
    categories.Music[key] = {
      Name: key, Loop: 'LoopSubitem', MaxInstanceCount: 1,
      subItems: [{ clipref: [`StreamingAssets/sounds/${key}.ogg`], length: lengths[`${key}.ogg`] }],
    };

  for (const take of takes) {
    const { key, category, loop, vary, gap, most } = take, file = fileOf(take);
    categories[category][key] ??= {
      Name: key, ...(loop && { Loop: 'LoopSubitem' }), ...(most && { MaxInstanceCount: most }),
      ...(gap && { MinTimeBetweenPlays: gap }), subItems: [],
    };
    categories[category][key].subItems.push({
      clipref: [`sounds/${file}`], length: lengths[file],
      ...(vary && { RandomPitch: vary }), ...(loop && { FadeIn: 0.05, FadeOut: 0.1 }),
    });
  }
  return text(categories);
}

// One line for each key.
function text(categories) {
  const items = category => Object.values(category).map(item => `  ${JSON.stringify(item)}`).join(',\n');
  const lists = Object.entries(categories).map(([name, items_]) => `{ "Name": "${name}", "AudioItems": [\n${items(items_)} ] }`);
  return `{ "AudioCategories": [\n${lists.join(',\n')} ] }\n`;
}
