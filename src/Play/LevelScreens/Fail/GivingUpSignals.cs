using Nelvora.Core.Signals;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>A player who wants to leave a level is told what he would lose.</summary>
public sealed class GivingUpQuestionedSignal : Signal;

/// <summary>He would rather play on.</summary>
public sealed class PlayOnChosenSignal : Signal;
