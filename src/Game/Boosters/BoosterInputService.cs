using Modules.Booster.Scripts;

namespace Nelvora.Game.Boosters;

/// <summary>Whether a booster may start now.</summary>
public sealed class BoosterInputService
{
    private readonly Dictionary<BoosterType, List<Func<bool>>> _conditionsDict = [];
    private bool _isEnabled = true;

    /// <summary>Must hold in the running level.</summary>
    public void AddCondition(BoosterType type, Func<bool> condition)
    {
        if (!_conditionsDict.TryGetValue(type, out var conditions))
            _conditionsDict.Add(type, conditions = []);
        conditions.Add(condition);
    }

    public void ClearConditions() => _conditionsDict.Clear();
    public void SetEnabledAll(bool isEnabled) => _isEnabled = isEnabled;
    public bool CanStartBooster(BoosterType type) => _isEnabled && _conditionsDict.GetValueOrDefault(type)?.TrueForAll(static holds => holds()) != false;
}
