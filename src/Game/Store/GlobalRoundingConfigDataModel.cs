using Data.DataBaseNS;

namespace Nelvora.Game.Store;

/// <summary>Rounds the amounts that a sale has multiplied.</summary>
public sealed class GlobalRoundingConfigDataModel : DataModel
{
    /// <summary>In rising order.</summary>
    public List<RoundingRule> roundingRules = [];
    public bool globalRoundingRulesEnabled;
}

public sealed class RoundingRule
{
    public int fromAmount, roundToAmount;
}
