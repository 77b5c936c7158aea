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

/// <summary>Without blocks of content the regular levels never end, and nothing comes after them.</summary>
public sealed class EndlessContent : IContentBlockService
{
    public bool IsEndOfContent => false;
    public bool IsEligibleToEnterEGT => false;
    public bool IsAlreadyEnteredEGT => false;
    public int LevelsRemainingUntilEGT => int.MaxValue - Math.Max(PlayerData.Progress, 0);
    public void EnterEGT() { }
    public void TryQuitEGT() { }
}
