namespace Nelvora.Features.Store.Layout;

/// <summary>How much the first view holds: four rows, each with one large tile, two medium or three small ones.</summary>
public static class StoreLayoutCalculator
{
    private const int RowUnits = 6, Full = 23, MoreRows = 3, DynamicRoom = 9;

    public static List<string> CalculatePreviewStoreLayout(
        IReadOnlyCollection<string> large, IReadOnlyCollection<string> medium, IReadOnlyCollection<string> small)
    {
        var (largeCount, mediumCount, smallCount) = CalculatePackageNumbers(large.Count, medium.Count, small.Count);
        return [.. large.Take(largeCount), .. medium.Take(mediumCount), .. small.Take(smallCount)];
    }

    /// <summary>In its first view, the dynamic store shows three bundles, or more packs of coins in place of some.</summary>
    public static int CalculateHowManyDynamicBundlesToShow(IEnumerable<string> offerTypes, bool isWeeklyPassOnSale)
    {
        var taken = 0;
        return offerTypes.TakeWhile(type => (taken += RoomOf(type)) <= DynamicRoom).Count();

        int RoomOf(string type) =>
            type.Contains("Funnel") || type.Contains("Bundle") || (isWeeklyPassOnSale && type.Contains("Nelvo Pass")) ? 3
            : type.Contains("Coin Pack") ? 1
            : 0;
    }

    /// <summary>Usually one large row, two medium ones and a small one. If there are too few of one size, more of the others are shown.</summary>
    public static (int Large, int Medium, int Small) CalculatePackageNumbers(int largeCount, int mediumCount, int smallCount)
    {
        var (units, large, medium, small) = (0, 0, 0, 0);
        Take(ref large, largeCount, 1, 1);
        Take(ref medium, mediumCount, 2, 2);
        Take(ref small, smallCount, 3, 1);
        Take(ref medium, mediumCount, 2, MoreRows);
        Take(ref small, smallCount, 3, MoreRows);
        Take(ref large, largeCount, 1, MoreRows);
        return (large, medium, small);

        void Take(ref int taken, int available, int inRow, int rows)
        {
            for (var row = 0; row < rows && units <= Full && available - taken >= inRow; row++)
            {
                taken += inRow;
                units += RowUnits;
            }
        }
    }
}
