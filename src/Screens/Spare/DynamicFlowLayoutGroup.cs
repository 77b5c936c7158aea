/*
 * Gives the settings of FlowLayout other names, and turns a choice of nine places into the pair of
 * shares that it aligns by.
 */
namespace UI;

/// <summary>
/// The order matters: childAlignment reckons column and row from the number.
/// </summary>
public enum ChildAlignment { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>Children in rows, like words in a paragraph. Only the gallery shows it.</summary>
public sealed class DynamicFlowLayoutGroup : FlowLayout
{
    public float Spacing { get => Gap; set => Gap = value; }
    public float yMargin { get => RowMargin; set => RowMargin = value; }
    public bool ChildForceExpandWidth { get => FillsWidth; set => FillsWidth = value; }
    public bool ChildForceExpandHeight { get => FillsHeight; set => FillsHeight = value; }

    public ChildAlignment childAlignment
    {
        get;
        set
        {
            field = value;
            // LowerRight is 8: column 2 gives X = 1, row 2 gives Y = 0. UpperLeft is 0 and gives
            // (0, 1).
            ChildAlign = new((int)value % 3 / 2f, 1 - (int)value / 3 / 2f);
        }
    }
}
