using Nelvora.Core.Signals;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Ads;

public enum InterstitialAdTrigger { LevelWin = 0, LevelFail = 1 }

/// <summary>A moment at which an advertisement may fill the screen, once the named sequence comes to it.</summary>
public sealed class ShowInterstitialAdSignal : Signal<InterstitialAdTrigger, SequenceKind>;
