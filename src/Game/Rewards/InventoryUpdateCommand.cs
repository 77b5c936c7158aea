using Data.DataBaseNS;
using Nelvora.Game.Analytics;

namespace Modules.Gift.Scripts;

/// <summary>Tells the statistics what the player earned.</summary>
public static class InventoryUpdateCommand
{
    private const int Earned = 1;

    /// <param name="productId">What was bought, if it was.</param>
    public static void Execute(InventoryUpdateRequest request, string? productId)
    {
        var values = new Dictionary<string, object>();
        LifeSystemData.Instance.AddStat(values);
        (values["progress"], values["status"], values["type"], values["amount"]) = (PlayerData.Progress, Earned, request.GiftTypeString, request.Amount);
        values["reason"] = request.Payload.Reason.AsText() ?? "";
        foreach (var (key, value) in request.Payload.ExtraInfo ?? [])
            values[key] = value ?? "";
        if (productId != null)
            values["product_id"] = productId;
        GameStatsManager.Earned(values);
    }
}
