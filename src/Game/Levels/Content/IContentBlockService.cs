using Data.DataBaseNS;

namespace Levels;

/// <summary>How far the released levels reach, and what comes after the last.</summary>
public interface IContentBlockService
{
    bool IsEndOfContent { get; }
    bool IsEligibleToEnterEGT { get; }
    bool IsAlreadyEnteredEGT { get; }
    int LevelsRemainingUntilEGT { get; }
    void EnterEGT();
    void TryQuitEGT();
}

/// <summary>The blocks that have been announced.</summary>
public interface IContentPacksDataController
{
    /// <summary>Also when nothing is known about them.</summary>
    bool ThereIsFutureContent { get; }

    /// <summary>The last level that is released.</summary>
    int MaxContentPackLevel { get; }
}

/// <summary>A second row of levels beside the regular ones.</summary>
public interface ISecondaryProgressionService
{
    bool IsAvailable { get; }
}

/// <summary>Without blocks of content the regular levels never end, and nothing comes after them.</summary>
public sealed class EndlessContent : IContentBlockService, IContentPacksDataController
{
    public bool ThereIsFutureContent => true;
    public int MaxContentPackLevel => int.MaxValue;
    public bool IsEndOfContent => false;
    public bool IsEligibleToEnterEGT => false;
    public bool IsAlreadyEnteredEGT => false;
    public int LevelsRemainingUntilEGT => MaxContentPackLevel - Math.Max(PlayerData.Progress, 0);
    public void EnterEGT() { }
    public void TryQuitEGT() { }
}
