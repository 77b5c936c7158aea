using Nelvora.Core.Signals;

namespace Nelvora.Game.HoleGame.Signals;

/// <summary>The camera over the hole has another zoom.</summary>
public sealed class HoleGameZoomChangedSignal : Signal<float>;
