namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>A month that was created by hand, and can be changed while the game runs.</summary>
public sealed class DailyPuzzleDataAsset
{
    public event Action<DailyPuzzleLiveOpData>? DataUpdated;

    public required DailyPuzzleLiveOpData DailyPuzzleLiveOpData { get; set; }

    public void InvokeDataUpdated() => DataUpdated?.Invoke(DailyPuzzleLiveOpData);
}
