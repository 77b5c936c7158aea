/*
 * Keeps the id, data and controllers of one island at a time, so that other code can ask about the
 * current island without knowing its objects. Register replaces all of them together and
 * UnRegister drops them together; in between, the queries pass through to them. With no island,
 * the queries answer with false, 0 or the payload as it was last filled.
 */
using Modules.Gift.Scripts;
using Nelvora.Core;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Answers for the island that was begun last.</summary>
public sealed class VanityIslandActiveEvent(ILogger _logger) : IVanityIslandActiveEvent
{
    internal const string Tag = "vanity";

    private readonly Dictionary<string, object> _defaultAnalyticsPayload = [];
    private IVanityIslandData? _vanityIslandData;
    private IVanityIslandTokens? _vanityIslandTokensController;
    private IVanityIslandProgression? _vanityIslandProgressionController;

    /// <summary>
    /// Follows from the id alone. TokensWithoutIsland relies on it to decide whether a gift of
    /// tokens must be kept for a later island.
    /// </summary>
    public bool IsActive => !string.IsNullOrEmpty(EventId);
    public string? EventId { get; private set; }
    public int ItemsBuiltAmount => _vanityIslandData?.ItemsBuilt ?? 0;

    /// <summary>
    /// The earlier controllers are deinitialized before they are replaced. Otherwise they would go
    /// on listening, and one signal would be handled for two islands.
    /// </summary>
    public void Register(string eventId, IVanityIslandData data, IVanityIslandTokens tokensController, IVanityIslandProgression progressionController)
    {
        _vanityIslandTokensController?.DeInitialize();
        _vanityIslandProgressionController?.DeInitialize();
        EventId = eventId;
        _vanityIslandData = data;
        _vanityIslandTokensController = tokensController;
        _vanityIslandProgressionController = progressionController;
        _defaultAnalyticsPayload["vanity_island_event_id"] = eventId;
    }

    /// <summary>
    /// Only the island registered last can be removed, so a late call for an older one is logged
    /// and leaves the newer one in place. The controllers are let go here without being
    /// deinitialized.
    /// </summary>
    public void UnRegister(string eventId)
    {
        if (eventId != EventId)
            _logger.Error($"Can't unregister {eventId} as its not the last linked event, {EventId}", Tag);
        else
        {
            EventId = null;
            _vanityIslandData = null;
            _vanityIslandTokensController = null;
            _vanityIslandProgressionController = null;
        }
    }

    public void GoToIsland(string source) => SignalBus.Get<VanityIslandEnterIslandSignal>().Invoke(source);

    public bool TryGetLevelTokensReward(int level, LevelDifficulty difficulty, out int amount)
    {
        // Set first because the call below is skipped without an island; the comparison then turns
        // null into false.
        amount = 0;
        return _vanityIslandTokensController?.TryGetLevelTokensReward(level, difficulty, out amount) == true;
    }

    /// <summary>
    /// Gives out the same dictionary each time, so keys added by a caller stay in it. Tokens are
    /// the saved number, and stages count from 1: section 0 is sent as 1.
    /// </summary>
    public Dictionary<string, object> GetDefaultAnalyticsPayload()
    {
        if (_vanityIslandData is { } data && _vanityIslandProgressionController is { } progression)
        {
            _defaultAnalyticsPayload["user_vanity_island_token"] = data.Tokens;
            _defaultAnalyticsPayload["vanity_stage"] = progression.GetCurrentSection() + 1;
            _defaultAnalyticsPayload["items_build_in_vanity_season"] = data.ItemsBuilt;
        }
        return _defaultAnalyticsPayload;
    }

    public IGenericRewardData GetEmptyTokenReward() =>
        new GenericRewardConfigData(
            GenericRewardData.Basic, "vanityToken", rewardType: 0, (int)GiftType.VanityTokenCurrency, amount: 1, min: 0, max: 0);
}
