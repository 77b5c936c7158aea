using Data.DataBaseNS;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

public sealed class DailyPuzzleAdsModel : DataModel
{
    /// <summary>The time when all videos are available again, in ticks.</summary>
    public long resetTime;
    public int amountOfAvailableAds, coolDown;
}

/// <summary>How many videos may still shorten the wait for a ticket today.</summary>
[LoadedAtStart(6)]
public sealed class DailyPuzzleAdsData : BaseData<DailyPuzzleAdsModel, DailyPuzzleAdsData>
{
    public void UpdateAmountOfAvailableAds(int amountOfAvailableAds)
    {
        Set(ref model.amountOfAvailableAds, amountOfAvailableAds);
        SignalBus.Get<OnAmountAvailableAdsChangedSignal>().Invoke(amountOfAvailableAds);
    }
}
