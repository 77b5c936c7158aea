namespace Nelvora.Game.Levels;

/// <summary>Something that balancing may change before a level starts.</summary>
public interface IDlbTreatmentProvider
{
    void Clear();

    /// <summary>What was changed in this level.</summary>
    Dictionary<string, object> AnalyticsData { get; }
}

public interface IDlbBombTreatmentProvider
{
    /// <summary>The share of the bombs that is left out.</summary>
    void SetReduceAmount(float amount);
}

public interface IDlbBatteriesTreatmentProvider
{
    /// <summary>How many extra hourglasses lie around the hole.</summary>
    void SetAdditionalAmount(int amount);
}
