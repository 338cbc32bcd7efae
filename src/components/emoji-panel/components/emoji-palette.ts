/** What the picker offers, the favourites first. */
export const EMOJI_PALETTE: readonly string[] = [
  // favourites
  '😀 😄 😁 😆 😅 😂 🤣 🙂 😉 😊 😍 🥰 😘 😜 🤗 😏 🤔 😎 😢 😭 😱 😡 😴 🥺 👍 👎 👏 🙏 💪 🤝 👌 ✌️ 👋 ✅ ⭐ ❤️ 🎉 🚗 🚙 ⛽ 🔥 💰',
  // faces
  '😃 🙃 🫠 😇 🤩 😗 ☺️ 😚 😙 🥲 😋 😛 🤪 😝 🤑 🤭 🫢 🫣 🤫 🫡 🤐 🤨 😐 😑 😶 🫥 😒 🙄 😬 🤥 🫨 😌 😔 😪 🤤 🫩 😷 🤒 🤕 🤢 🤮 🤧 🥵 🥶 🥴 😵 🤯 🤠 🥳 🥸 🤓',
  // hands
  '🤚 ✋ 🖖 🤌 🤞 🤟 🤘 🤙 👈 👉 👆 👇 ☝️ ✊ 👊 🤛 🤜 🙌 🫶 👐 🤲 ✍️ 💅 🤳 🦾',
  // animals
  '🐵 🐒 🦍 🦧 🐶 🐕 🦮 🐩 🐺 🦊 🦝 🐱 🐈 🦁 🐯 🐅 🐆 🐴 🫎 🫏',
  // food and drink
  '🍎 🍌 🍉 🍇 🍓 🍑 🍒 🥝 🍅 🥑 🍞 🍔 🍟 🍕 🍜 🍚 🍰 🎂 ☕ 🍺 🍻',
  // celebration
  '🎊 🎈 🎁 🎀 🎃 🎄 🎆 🎇 ✨ 🧨',
  // games and sport
  '🎯 🎮 🎲 🏀 ⚽ 🎾 🏓 🏸 🥇 🏆',
  // vehicles and road
  '🚕 🚌 🚎 🏎️ 🚓 🚑 🚒 🚐 🛻 🚚 🚛 🚜 🛵 🏍️ 🚲 🚦 🚥 🛣️ 🗺️ 🧭 🏁 🚩 🌍 🌎',
  // money and office
  '💵 💴 💶 💷 💸 💳 🧾 📈 📉 📊 🏦 💼 📄 📝 📌 📎',
  // tools and devices
  '🔒 🔑 🔨 🔧 🔩 ⚙️ 🛠️ 📞 📱 💻 🖥️ 📷 🔋 🔌 💡 🧰',
  // marks
  '✔️ ❌ ❗ ❓ ‼️ ⁉️ 💯 💥 💤 💬 👀 🙈',
  // hearts
  '💕 💖 💗 💓 💞 💘 💔',
  // more faces
  '😯 😲 😳 🥱 😦 😧 😨 😰 😥 😓 😩 😫 😤 🧐 😕 🫤 😟 🙁 ☹️ 😮',
].flatMap((group) => group.split(' '))
