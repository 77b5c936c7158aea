using Nelvora.Features.Store.Offers;

namespace Nelvora.Features.Store.Layout;

public enum StoreRowKind
{
    Large,
    Medium,
    Small,

    /// <summary>How long the sale still runs.</summary>
    Timer,
}

public sealed record StoreRow(StoreRowKind Kind, params List<InAppBundleParam> Offers);

/// <summary>Puts offers into rows, in their order: one large tile, two medium ones, three small ones.</summary>
public static class StoreRows
{
    public static List<StoreRow> Arrange(IEnumerable<InAppBundleParam> offers, StorePackageParam package, bool inSale)
    {
        var rows = new List<StoreRow>();
        foreach (var offer in offers)
        {
            if (KindOf(offer.ID, package) is not { } kind)
                continue;
            if (kind == StoreRowKind.Medium && inSale && !rows.Exists(static row => row.Kind == StoreRowKind.Timer))
                rows.Add(new(StoreRowKind.Timer));
            if (rows is [.., var last] && last.Kind == kind && last.Offers.Count < RoomIn(kind))
                last.Offers.Add(offer);
            else
                rows.Add(new(kind, offer));
        }
        return rows;
    }

    private static StoreRowKind? KindOf(string id, StorePackageParam package) =>
        package.LargeInAppList.Contains(id) ? StoreRowKind.Large
        : package.MediumInAppList.Contains(id) ? StoreRowKind.Medium
        : package.SmallInAppList.Contains(id) ? StoreRowKind.Small
        : null;

    private static int RoomIn(StoreRowKind kind) => kind switch
    {
        StoreRowKind.Large => 1,
        StoreRowKind.Medium => 2,
        StoreRowKind.Small => 3,
        StoreRowKind.Timer => 0,
    };
}
