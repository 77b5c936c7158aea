namespace Nelvora.Game.Levels;

/// <summary>The hole has moved for the first time in this level.</summary>
public sealed class TimeBaseLevelInputDetectedSignal : Signal;

/// <summary>The level's clock runs or stands; with the reason.</summary>
public sealed class TimeBaseLevelTimeStartedSignal : Signal<string>;
public sealed class TimeBaseLevelTimeStoppedSignal : Signal<string>;
public sealed class TimeBaseLevelTimeIsUpSignal : Signal;

/// <summary>A lost level continues, with this many extra seconds.</summary>
public sealed class TimeBaseLevelOutOfTimeReviveSignal : Signal<int>;

/// <summary>The hole shows that it has got extra time. The text follows after this many seconds.</summary>
public sealed class TimeAddedEffectFinishedSignal : Signal<float>;
public sealed class TimeBaseLevelPausePopUpOpenedSignal : Signal;
public sealed class TimeBaseLevelPausePopUpClosedSignal : Signal;
public sealed class TimeBaseLevelContinueClickedSignal : Signal;

/// <summary>By the tutorial's id. The game never sends it.</summary>
public sealed class TimeBaseLevelTutorialStartedSignal : Signal<string>;

/// <summary>By the tutorial's id. The game never sends it.</summary>
public sealed class TimeBaseLevelTutorialCompletedSignal : Signal<string>;
