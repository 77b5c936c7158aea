using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Boards;

/// <summary>Letters on the board, centred on their object; numbers above gates and chests.</summary>
public sealed class BoardText : Component
{
    private const float RimWidth = 0.07f;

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

    /// <summary>How thick the letters are, as a share of their height. Small ones are read best without any sides.</summary>
    public float Depth { get; init; } = 0.22f;

    /// <summary>The height of a line, in units of the board.</summary>
    public float Size { get; set; } = 1;

    public float Width => TextLayout.Build(Value, Fonts, Size).Size.X;

    private static FontChain Fonts => GameHost.Current.Part<CanvasRenderer>().Fonts;

    protected override void OnEnable() => Build();
    protected override void OnDisable() => Clear();

    private void Build()
    {
        Clear();
        if (Value.Length == 0)
            return;
        // In visual order, since a text that is read from right to left may contain a number.
        var layout = TextLayout.Build(Value, Fonts, Size);
        var start = new Vector2(layout.Size.X / 2, layout.Lines[0].Baseline);
        foreach (var glyph in layout.Glyphs)
        {
            var (face, id, place) = (glyph.Face, glyph.Id, new Vector3(glyph.Place - start, 0));
            AddLetter(place, Tint, $"letter {face.Index} {id} {Depth}", () => LetterMesh.Build(face, id, Depth));
            if (Rim is { } rim)
                AddLetter(
                    place + new Vector3(0, 0, Depth * Size / 2), rim, $"rim {face.Index} {id} {Depth}",
                    () => LetterMesh.Build(face, id, Depth, RimWidth));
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
        letter.Add(new BoardMesh { Shape = shape, Tint = tint });
        SceneObject.Add(letter);
        _letters.Add(letter);
    }

    private void Clear()
    {
        foreach (var letter in _letters)
        {
            // Otherwise the old letter would be drawn again, over the new ones.
            letter.Active = false;
            letter.Destroy();
        }
        _letters.Clear();
    }
}
