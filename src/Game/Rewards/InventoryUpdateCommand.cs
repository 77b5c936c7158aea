/*
 * Announces a granted gift twice: first as an "earned" statistic, then as a signal to the rest of
 * the game. It grants nothing, so the gift must be given separately. InventoryReporter fills the
 * statistic from the request and the player's present state.
 */
using Analytics.GameStats.UserStats;
using Data.DataBaseNS;
using Nelvora.Game.Analytics;

namespace Modules.Gift.Scripts;

/// <summary>Reports what the player has earned.</summary>
public static class InventoryUpdateCommand
{
    /// <param name="request">What was given.</param>
    /// <param name="productId">The product, if the player has paid money for it.</param>
    public static void Execute(InventoryUpdateRequest request, string? productId)
    {
        new StatSender("earned", new InventoryReporter(request)).Send();
        SignalBus.Get<InventoryUpdatedSignal>().Invoke(request, productId);
    }
}

public sealed class InventoryReporter(InventoryUpdateRequest request) : IStatReporter
{
    private const int Earned = 1;

    public void AddStat(Dictionary<string, object> parameters)
    {
        PlayerData.Instance.AddLevelEventStat(parameters);
        LifeSystemData.Instance.AddStat(parameters);
        parameters["progress"] = PlayerData.Progress;
        parameters["status"] = Earned;
        parameters["type"] = request.GiftTypeString;
        parameters["amount"] = request.Amount;
        parameters["reason"] = request.Payload.Reason.AsText() ?? "";
        // Comes last, so an extra entry with the same key replaces a value set above. Missing
        // extra info adds nothing.
        foreach (var (key, value) in request.Payload.ExtraInfo ?? [])
            parameters[key] = value ?? "";
    }
}
