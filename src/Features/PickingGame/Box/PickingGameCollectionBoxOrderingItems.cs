namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>The room for slots. A slot is as many units large as its treasure covers tiles.</summary>
public sealed record PickingGameBoxRoom(float MaxWidth, float MaxHeight, float MaxUnitSize, float Spacing, int MaxItemsInStack = 2);

/// <summary>
/// Packs slots of several sizes into columns: the largest stands in the middle, the others go to its right and left in turn,
/// and small ones share a column.
/// </summary>
public sealed class PickingGameCollectionBoxOrderingItems(PickingGameBoxRoom room)
{
    /// <summary>The middle of each slot, in the order in which the sizes came, and by how much all must be shrunk.</summary>
    public (Vector2[] Places, float Scale) OrderItems(IReadOnlyList<(int Width, int Height)> sizes)
    {
        var places = new Vector2[sizes.Count];
        if (sizes.Count == 0)
            return (places, 1);
        int[] order = [.. Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width)];
        var highest = MathF.Max(room.MaxHeight, sizes[order[0]].Height * room.MaxUnitSize + 2 * room.Spacing);
        var isFirstItemCentered = order.Length == 1 || sizes[order[0]] != sizes[order[1]];
        var columns = Stack(order, sizes, highest, alone: isFirstItemCentered ? 1 : 2);

        var right = room.Spacing * 0.5f;
        if (isFirstItemCentered)
        {
            Put(columns[0], 0);
            right = WidthOf(columns[0]) * 0.5f + room.Spacing;
        }
        var left = -right;
        for (var k = isFirstItemCentered ? 1 : 0; k < columns.Count; k++)
        {
            var width = WidthOf(columns[k]);
            if (k % 2 == 1)
            {
                Put(columns[k], right + width * 0.5f);
                right += width + room.Spacing;
            }
            else
            {
                Put(columns[k], left - width * 0.5f);
                left -= width + room.Spacing;
            }
        }
        var total = 2 * MathF.Max(right, -left) + 2 * room.Spacing;
        return (places, MathF.Min(MathF.Min(1, room.MaxWidth / total), room.MaxHeight / highest));

        float WidthOf(List<int> column) => sizes[column[0]].Width * room.MaxUnitSize;

        void Put(List<int> column, float x)
        {
            var top = (column.Sum(i => sizes[i].Height) * room.MaxUnitSize + room.Spacing * (column.Count - 1)) * 0.5f;
            foreach (var i in column)
            {
                var height = sizes[i].Height * room.MaxUnitSize;
                places[i] = new Vector2(x, top - height * 0.5f);
                top -= height + room.Spacing;
            }
        }
    }

    /// <param name="order">The largest first.</param>
    /// <param name="sizes">The sizes of all slots.</param>
    /// <param name="highest">The height limit of a column.</param>
    /// <param name="alone">The number of first columns that aren't shared.</param>
    private List<List<int>> Stack(int[] order, IReadOnlyList<(int Width, int Height)> sizes, float highest, int alone)
    {
        var columns = new List<List<int>>();
        foreach (var i in order)
        {
            if (columns.Skip(alone).FirstOrDefault(CanTake) is { } column)
                column.Add(i);
            else
                columns.Add([i]);

            bool CanTake(List<int> column) => column.Count < room.MaxItemsInStack && sizes[column[0]].Width == sizes[i].Width
                && highest >= room.MaxUnitSize * (column.Sum(other => sizes[other].Height) + sizes[i].Height) + room.Spacing * (column.Count + 2);
        }
        return columns;
    }
}
