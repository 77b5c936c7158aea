/*
 * Groups a flat list of offers into the store's rows. Arrange asks KindOf for the size of each
 * offer, from the lists of the package, and RoomIn for how many fit in a row.
 */
using Nelvora.Features.Store.Offers;

namespace Nelvora.Features.Store.Layout;

public enum NewStoreRowElementType
{
    Large,
    Medium,
    Small,

    /// <summary>How long the sale still runs.</summary>
    Timer,
}

/// <summary>
/// Arrange goes on adding to Offers after the row is made. A timer row has none.
/// </summary>
public sealed record StoreRow(NewStoreRowElementType Kind, params List<InAppBundleParam> Offers);

/// <summary>Puts offers into rows, in their order: one large tile, two medium ones, three small ones.</summary>
public static class StoreRows
{
    public static List<StoreRow> Arrange(IEnumerable<InAppBundleParam> offers, StorePackageParam package, bool inSale)
    {
        var rows = new List<StoreRow>();
        foreach (var offer in offers)
        {
            // An offer in none of the lists is skipped.
            if (KindOf(offer.ID, package) is not { } kind)
                continue;
            // The timer stands once, right above the first medium row; without medium offers there
            // is none.
            if (kind == NewStoreRowElementType.Medium && inSale && !rows.Exists(static row => row.Kind == NewStoreRowElementType.Timer))
                rows.Add(new(NewStoreRowElementType.Timer));
            // Only the last row is filled up, which keeps the order: small, medium, small gives
            // three rows.
            if (rows is [.., var last] && last.Kind == kind && last.Offers.Count < RoomIn(kind))
                last.Offers.Add(offer);
            else
                rows.Add(new(kind, offer));
        }
        return rows;
    }

    private static NewStoreRowElementType? KindOf(string id, StorePackageParam package) =>
        package.LargeInAppList.Contains(id) ? NewStoreRowElementType.Large
        : package.MediumInAppList.Contains(id) ? NewStoreRowElementType.Medium
        : package.SmallInAppList.Contains(id) ? NewStoreRowElementType.Small
        : null;

    private static int RoomIn(NewStoreRowElementType kind) => kind switch
    {
        NewStoreRowElementType.Large => 1,
        NewStoreRowElementType.Medium => 2,
        NewStoreRowElementType.Small => 3,
        NewStoreRowElementType.Timer => 0,
    };
}
