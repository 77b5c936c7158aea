using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Boards;

/// <summary>Thick letters on the board, centred on their object; numbers above gates and chests.</summary>
public sealed class BoardText : Component
{
    private const float Depth = 0.22f;

    private readonly List<SceneObject> _letters = [];

    public string Value
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsActiveAndEnabled)
                Build();
        }
    } = "";

    public Color Tint { get; set; } = Color.White;

    /// <summary>Of a line, in units of the board.</summary>
    public float Size { get; set; } = 1;

    /// <summary>It moves, so it leaves no shadow behind.</summary>
    public bool IsAwake { get; init; }

    protected override void OnEnable() => Build();
    protected override void OnDisable() => Clear();

    private void Build()
    {
        Clear();
        var (board, fonts) = (GameHost.Current.Part<BoardRenderer>(), GameHost.Current.Part<CanvasRenderer>().Fonts);
        var text = new ShapedText(Value, fonts, 1);
        var x = -text.Glyphs.Sum(glyph => glyph.Advance) * Size / 2;
        foreach (var run in text.Runs)
        {
            foreach (var glyph in text.Glyphs.GetRange(run.FirstGlyph, run.GlyphCount))
            {
                var shape = $"letter {run.Face.Index} {glyph.Id}";
                if (!board.HasShape(shape))
                    board.AddShape(shape, LetterMesh.Build(run.Face, glyph.Id, Depth), hasShade: false);
                AddLetter(shape, new Vector3(x + glyph.OffsetX * Size, glyph.OffsetY * Size, 0));
                x += glyph.Advance * Size;
            }
        }
    }

    private void AddLetter(string shape, Vector3 place)
    {
        var letter = new SceneObject("letter");
        letter.Transform.LocalPosition = place;
        letter.Transform.LocalScale = new Vector3(Size);
        letter.Add(new BoardMesh { Shape = shape, Tint = Tint, IsAwake = IsAwake });
        SceneObject.Add(letter);
        _letters.Add(letter);
    }

    private void Clear()
    {
        foreach (var letter in _letters)
        {
            // Or it would be drawn once more, over the new ones.
            letter.Active = false;
            letter.Destroy();
        }
        _letters.Clear();
    }
}
