/*
 * Checks how PendingPurchases keeps offers as JSON under one key of LegacyKeyValueStore, and which
 * offer is found while DeliveredPurchases grants a purchase. The store is filled by hand, to begin
 * with entries that can't be read as an Offer.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Tests.Purchases;

public sealed class PendingPurchaseTests
{
    private const string Key = "offers";

    private sealed record Offer(int Amount);

    [Fact]
    public void UnreadablePurchasesAreKeptForALaterVersion()
    {
        using var host = new GameHost();
        LegacyKeyValueStore.SetString(Key, """{"coins":{"Amount":5},"pass":{"Amount":"a lot"}}""");
        var pending = new PendingPurchases<Offer>(Key, new EditorLogger());
        Assert.Equal((5, true, false), (pending.Find("coins")!.Amount, pending.IsUnreadable("pass"), pending.IsUnreadable("coins")));
        pending.Remove("coins");
        pending.Keep("gems", new Offer(7));
        // The unreadable "pass" comes through the rewriting of the other entries unchanged.
        Assert.Equal("""{"gems":{"Amount":7},"pass":{"Amount":"a lot"}}""", LegacyKeyValueStore.GetString(Key, ""));

        // Text that isn't JSON at all yields an empty list, and is set aside under
        // "offers.broken".
        LegacyKeyValueStore.SetString(Key, "{half");
        Assert.Empty(new PendingPurchases<Offer>(Key, new EditorLogger()).All);
        Assert.Equal("{half", LegacyKeyValueStore.GetString($"{Key}.broken", ""));
    }

    [Fact]
    public void ALaterWishIsNotTakenForWhatWasPaidFor()
    {
        using var host = new GameHost();
        LegacyKeyValueStore.SetString(Key, """{"number 1":{"Amount":"a lot"}}""");
        var pending = new PendingPurchases<Offer>(Key, new EditorLogger());
        pending.Keep("coins", new Offer(2));
        // Ties the offer of 2 to "number 2", so the later Keep with 3 doesn't change what that
        // purchase delivers. "number 1" finds its own unreadable entry, and "number 3", which has
        // none, falls back on the current offer of 3.
        pending.KeepFor("number 2", "coins");
        pending.Keep("coins", new Offer(3));
        DeliveredPurchases.GrantOnce("number 1", () => Assert.True(pending.IsUnreadable("coins")));
        DeliveredPurchases.GrantOnce("number 2", () => Assert.Equal(2, pending.Find("coins")!.Amount));
        DeliveredPurchases.GrantOnce("number 3", () => Assert.Equal(3, pending.Find("coins")!.Amount));
    }
}
