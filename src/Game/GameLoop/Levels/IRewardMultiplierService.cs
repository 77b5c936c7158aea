namespace Modules.RewardMultiplier;

/// <summary>A while in which levels pay twice as much.</summary>
public interface IRewardMultiplierService
{
    /// <summary>Makes a running while longer.</summary>
    void ApplyMultiplier(TimeSpan duration);

    /// <summary>The multiplier for the running level, as it was when the level began.</summary>
    int GetMultiplier();

    /// <summary>The same for a currency, if the backend lets it be doubled.</summary>
    int GetDynamicCurrencyMultiplier(string currencyName);
    void StartLevel();
    void EndLevel();
    bool TryGetRemainingSeconds(out TimeSpan remaining);
}
