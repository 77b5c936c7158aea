using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float QuietWidth = 900;

    /// <summary>For values that stand beside what can be changed.</summary>
    public static readonly TextStyle QuietInk = new(46, Color.Hex("8E78BE"));

    private static readonly Color LineColor = Color.Hex("F0DDB8");

    /// <summary>A row of a quiet list. The whole row can be tapped, not only the part at its end.</summary>
    /// <param name="icon">The picture at its beginning; null for none.</param>
    /// <param name="words">The words of the row.</param>
    /// <param name="end">A switch, a value or an arrow.</param>
    /// <param name="click">Called by a tap.</param>
    /// <param name="height">The row's height.</param>
    public static SceneObject QuietRow(string? icon, LocalizedText words, SceneObject end, Action click, float height = 148)
    {
        const float margin = 30;
        var start = icon == null ? 46f : 152;
        var place = Placing.RectOf(words);
        place.SizeDelta =
            place.SizeDelta with { X = MathF.Max(place.SizeDelta.X, QuietWidth - start - Placing.RectOf(end).SizeDelta.X - 2 * margin) };
        var row = Group(QuietWidth, height, words.Left(start), end.Right(margin));
        if (icon != null)
            row.Add(Card(Blue, 100, 100, Icon(icon, 66).At(0, 0)).Left(26));
        return Pressable(row, icon ?? PlainRow, click).SceneObject;
    }

    /// <summary>Leads on, beside what is chosen now.</summary>
    public static SceneObject Onwards(LocalizedText? value = null)
    {
        var end = Group(value == null ? 56 : 420, 60, Icon("chevron", 56).Right(0));
        if (value != null)
            end.Add(value.Right(72));
        return end;
    }

    /// <summary>Rows on one card, with a thin line between them. After fitting, rows that are switched off leave no gap.</summary>
    public static SceneObject QuietList(params ReadOnlySpan<SceneObject> rows)
    {
        foreach (var row in rows)
        {
            var inset = row.Name == PlainRow ? 46 : 152;
            var line = Group(QuietWidth - inset - 30, 4).Top(0, (inset - 30) / 2f);
            line.Name = LineName;
            line.Add(new Image { Tint = LineColor });
            row.Add(line);
        }
        var column = Column(0, rows);
        column.Name = RowsName;
        return Fit(Card(Cream, QuietWidth, 200, column.Top(8)));
    }

    /// <summary>Makes the card as high as its rows.</summary>
    public static SceneObject Fit(SceneObject list)
    {
        var (height, rows) = (0f, Part(list, RowsName));
        for (var i = 0; i < rows.ChildCount; i++)
        {
            var row = rows.Child(i);
            if (!row.Active)
                continue;
            Part(row, LineName).Active = height > 0;
            height += Placing.RectOf(row).SizeDelta.Y;
        }
        Placing.RectOf(list).SizeDelta = new(QuietWidth, height + 16);
        return list;
    }

    private const string LineName = "line", RowsName = "rows", PlainRow = "row";

    private static SceneObject Part(SceneObject whole, string name)
    {
        for (var i = whole.ChildCount - 1; i > 0; i--)
            if (whole.Child(i).Name == name)
                return whole.Child(i);
        return whole.Child(0);
    }
}
