namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>The steps of the first levels, as the lessons and the reports call them.</summary>
public static class HoleGameTutorialConst
{
    public const string TutorialId = "HoleGameTutorial";
    public const string MovementImpression = "movementImpression", MovementDetected = "movementDetected";
    public const string XpIncrease = "xpIncrease", SizeIncrease = "sizeIncrease";
    public const string GoalImpression = "GoalImpression", GoalReached = "GoalReached", GoalClicked = "GoalClicked";
    public const string TimeLevelImpression = "TimeLevelImpression", TimeLevel = "TimeLevel";
    public const string SizeIncreaseImpression = "sizeIncreaseImpression", SizeIncreaseClicked = "sizeIncreaseClicked";

    /// <summary>The id of the tutorial, of its canvas and of its step.</summary>
    public const string BonusLevelTimerTutorialId = "_FTUE_TBL_Timer_Gold";
}
