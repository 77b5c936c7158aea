namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>All that a builder of steps must know. First and last are what was shown before and what is now.</summary>
public sealed record GenericProgressConvertorData(
    string Id, GenericProgressConfig Config, GenericProgressStateData First,
    GenericProgressStateData Last, bool FirstAppearance, bool Ftue, bool IsEnded);

/// <summary>Compares the first and the last state, and lets another class describe the way between them.</summary>
public abstract class StatesConvertor(string id, GenericProgressConfig? config, IGenericProgressRewardsService rewards, ILogger logger)
    : IGenericProgressConvertor
{
    public virtual GenericProgressViewData? ConvertorProgressDataToViewData(
        List<GenericProgressStateData>? states, bool firstAppearance, bool showFtue, bool isEnded)
    {
        if (states is not [var first, ..] || !Validate(first, states[^1]))
            return null;
        var last = states[^1];
        // The unclaimed rewards may have changed since the backend sent the state.
        last.MetaData!.UnclaimedMissions = rewards.GetUnclaimedMissions(id);
        return Convert(states, new(id, config!, first, last, firstAppearance, showFtue, isEnded));
    }

    protected abstract GenericProgressViewData Convert(List<GenericProgressStateData> states, GenericProgressConvertorData data);

    private bool Validate(GenericProgressStateData? first, GenericProgressStateData? last)
    {
        var missing = config?.Missions == null ? "configuration" : first == null || last?.MetaData == null ? "state" : null;
        if (missing != null)
            logger.Error($"Missing {missing} data, id: {id}", GenericProgressConst.GPE);
        return missing == null;
    }
}

/// <summary>Uses one builder if points were won, another one if they were lost, and a third one if nothing has changed.</summary>
public sealed class GenericProgressConvertor<TIncreased, TDecreased, TUnchanged>(
    string id, GenericProgressConfig? config, IGenericProgressRewardsService rewards, ILogger logger)
    : StatesConvertor(id, config, rewards, logger)
    where TIncreased : GenericProgressConvertorBase where TDecreased : GenericProgressConvertorBase where TUnchanged : GenericProgressConvertorBase
{
    protected override GenericProgressViewData Convert(List<GenericProgressStateData> states, GenericProgressConvertorData data)
    {
        var builder = data.First.CurrentAmount.CompareTo(data.Last.CurrentAmount) switch
        {
            < 0 => typeof(TIncreased),
            > 0 => typeof(TDecreased),
            0 => typeof(TUnchanged),
        };
        return ((GenericProgressConvertorBase)Activator.CreateInstance(builder, data)!).GetViewData();
    }
}
