using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Boards;

/// <summary>One way to draw a shape, with all places where it is drawn that way now.</summary>
internal sealed class ShapeForm(MeshData mesh, float tolerance = 0) : IDisposable
{
    private GpuMesh? _gpu, _outline;

    /// <summary>How far the surfaces of this simplified mesh may lie from the original's, in units of the mesh.</summary>
    public float Tolerance => tolerance;
    public GpuMesh Gpu => _gpu ??= new GpuMesh(mesh);
    public GpuMesh Outline => _outline ??= new GpuMesh((Body ?? mesh).Swelling());
    public List<Instance> Instances { get; init; } = [];

    /// <summary>A smooth one for the rim to follow, where the mesh is ragged.</summary>
    public MeshData? Body { get; init; }

    /// <summary>The others, which have a rim, and where only a golden rim is drawn that way.</summary>
    public List<Instance> Rimmed { get; } = [];
    public List<Instance> PointedOut { get; } = [];

    /// <summary>Where a red rim is drawn that way.</summary>
    public List<Instance> Barred { get; } = [];

    /// <summary>
    /// Instances that may hide the hole's rim or tip into the hole. The alpha of their tint says how far they still reach over the rim.
    /// </summary>
    public List<Instance> AtRim { get; } = [];

    /// <summary>The upper edge of the first of them.</summary>
    public float Top => Instances[0].Height + mesh.Bounds.Max.Y;

    /// <summary>The pattern of the ground, which is drawn pattern by pattern.</summary>
    public GroundPattern? Pattern { get; init; }

    public void Dispose()
    {
        _gpu?.Dispose();
        _outline?.Dispose();
    }
}

/// <summary>A kind of thing on the board. Where it is small in the picture, a simpler mesh is drawn, and nobody can tell the difference.</summary>
internal sealed class BoardShape(MeshData mesh, bool isGround, bool hasShade, Idle idle, MeshData? body = null, bool isUpright = false) : IDisposable
{
    /// <summary>In pixels: a surface that is off by less than this can't be told from the original.</summary>
    private const float Unseen = 0.5f;
    private const float ShadowTolerance = 0.05f;

    /// <summary>
    /// In small steps, so that each thing gets the simplest mesh that still looks right. Most things on a phone's board have 20 to 36 pixels a unit,
    /// and rims half of that.
    /// </summary>
    private static readonly float[] _tolerances = [0.01f, 0.014f, 0.0165f, 0.02f, 0.025f, 0.032f, 0.045f];

    private readonly List<Instance> _instances = [];
    private ShapeForm[]? _forms;
    private volatile ShapeForm[]? _lighter;
    private bool _isThinned = isGround;

    public MeshData Mesh => mesh;
    public bool IsGround { get; } = isGround;
    public bool HasShade => hasShade;
    public Idle Idle => idle;

    /// <summary>Its name on the board.</summary>
    public required string Id { get; init; }
    public required bool IsKept { get; init; }

    /// <summary>Builds the mesh for its portrait, if that is another.</summary>
    public Func<MeshData>? Fine { get; init; }

    /// <summary>The number of items with this shape.</summary>
    public int Items { get; set; }
    public bool IsUsed => Items > 0;
    public ShapeForm Whole => Forms[0];

    /// <summary>The simplest mesh, since a shadow shows no details.</summary>
    public ShapeForm Shadow => Forms[^1];

    /// <summary>Returns the form for this number of pixels per unit of the mesh.</summary>
    public ShapeForm FormFor(float pixels)
    {
        var form = Forms[0];
        for (var i = 1; i < Forms.Length - 1 && Forms[i].Tolerance * pixels <= Unseen; i++)
            form = Forms[i];
        return form;
    }

    /// <summary>The form whose outline is used as a rim.</summary>
    public ShapeForm OutlineFor(float pixels) => body == null ? FormFor(pixels) : Whole;

    public void Clear()
    {
        if (!IsUsed)
            return;
        foreach (var form in Forms)
        {
            form.Instances.Clear();
            form.Rimmed.Clear();
            form.PointedOut.Clear();
            form.Barred.Clear();
            form.AtRim.Clear();
        }
    }

    /// <summary>Adds what there is to draw.</summary>
    public void GatherInto(List<ShapeForm> forms)
    {
        if (!IsUsed)
            return;
        foreach (var form in Forms)
        {
            if (form.Instances.Count + form.Rimmed.Count + form.PointedOut.Count + form.Barred.Count + form.AtRim.Count > 0)
                forms.Add(form);
        }
    }

    /// <summary>Called between two frames. The whole shape stands in for its lighter forms until they are made.</summary>
    public void Prepare()
    {
        if (_lighter is { } lighter)
        {
            Forms = [.. Forms, .. lighter];
            _lighter = null;
        }
        if (_isThinned || !IsUsed)
            return;
        _isThinned = true;
        Task.Run(() => _lighter = Thin()).Forget();
    }

    private ShapeForm[] Forms
    {
        get => _forms ??= IsGround ? CutGround() : [new(mesh) { Instances = _instances, Body = body }];
        set => _forms = value;
    }

    public void Dispose() => Array.ForEach(_forms ?? [], static form => form.Dispose());

    private ShapeForm[] CutGround() => [.. mesh.ByPattern().Select(cut => new ShapeForm(cut.Part) { Instances = _instances, Pattern = cut.Pattern })];

    private ShapeForm[] Thin()
    {
        var thinner = new MeshThinner(HiddenFaces.Remove(mesh, isUpright ? 0.2f : -1));
        var seen = _tolerances.Select(tolerance => new ShapeForm(thinner.Thin(tolerance), tolerance)).ToArray();
        return [.. seen, new ShapeForm(new MeshThinner(thinner.Thin(0).WithoutPaint()).Thin(ShadowTolerance))];
    }
}
