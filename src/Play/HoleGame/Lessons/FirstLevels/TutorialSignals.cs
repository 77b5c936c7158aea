/*
 * Declares the messages by which tutorial views and their listeners reach each other without
 * references. The signals with a string carry the id of a step or an impression; the clicked
 * signals carry nothing but the fact of the tap.
 */
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.HoleGame.Runtime.Tutorials;

public sealed record HoleGameLevelShowTutorialPayload(IAsset TutorialAsset, string TutorialId);

public sealed class HoleGameLevelShowTutorialSignal : Signal<HoleGameLevelShowTutorialPayload>;

/// <summary>The player has done what a step is about.</summary>
public sealed class HoleGameLevelTutorialStepCompleteSignal : Signal<string>;
public sealed class HoleGameTutorialAnalyticsSignal : Signal<string>;
public sealed class HoleGameGoalTutorialClickedSignal : Signal;
public sealed class HoleGameTimeLevelTutorialClickedSignal : Signal;
public sealed class HoleGameSizeIncreaseTutorialClickedSignal : Signal;
public sealed class HoleGameBonusLevelTutorialClickedSignal : Signal;
