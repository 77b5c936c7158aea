using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Boards;

/// <summary>Thick letters on the board, centred on their object; numbers above gates and chests.</summary>
public sealed class BoardText : Component
{
    private const float Depth = 0.22f, RimWidth = 0.07f;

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

    /// <summary>Around the letters, where the ground may be as bright as they are.</summary>
    public Color? Rim { get; init; }

    /// <summary>Of a line, in units of the board.</summary>
    public float Size { get; set; } = 1;

    /// <summary>It moves, so it leaves no shadow behind.</summary>
    public bool IsAwake { get; init; }

    protected override void OnEnable() => Build();
    protected override void OnDisable() => Clear();

    private void Build()
    {
        Clear();
        var text = new ShapedText(Value, GameHost.Current.Part<CanvasRenderer>().Fonts, 1);
        var x = -text.Glyphs.Sum(glyph => glyph.Advance) * Size / 2;
        foreach (var run in text.Runs)
        {
            foreach (var glyph in text.Glyphs.GetRange(run.FirstGlyph, run.GlyphCount))
            {
                var place = new Vector3(x + glyph.OffsetX * Size, glyph.OffsetY * Size, 0);
                AddLetter(place, Tint, $"letter {run.Face.Index} {glyph.Id}", () => LetterMesh.Build(run.Face, glyph.Id, Depth));
                if (Rim is { } rim)
                    AddLetter(place + new Vector3(0, 0, Depth * Size / 2), rim, $"rim {run.Face.Index} {glyph.Id}", () => LetterMesh.Build(run.Face, glyph.Id, Depth, RimWidth));
                x += glyph.Advance * Size;
            }
        }
    }

    private void AddLetter(Vector3 place, Color tint, string shape, Func<MeshData> build)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(shape))
            board.AddShape(shape, build(), hasShade: false);
        var letter = new SceneObject("letter");
        letter.Transform.LocalPosition = place;
        letter.Transform.LocalScale = new Vector3(Size);
        letter.Add(new BoardMesh { Shape = shape, Tint = tint, IsAwake = IsAwake });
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
