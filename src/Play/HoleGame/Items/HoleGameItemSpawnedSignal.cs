/*
 * Hands a HoleGameItemView to whoever listens for spawned items.
 */
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Signals;

public sealed class HoleGameItemSpawnedSignal : Signal<HoleGameItemView>;
