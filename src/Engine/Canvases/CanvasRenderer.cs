using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Lays out and draws all canvases, sorted by layer, order and the time at which they came.</summary>
public sealed partial class CanvasRenderer : IHostPart, IDisposable
{
    /// <summary>The layout's height; narrower windows keep the width and become higher.</summary>
    public const float DesignWidth = 1125, DesignHeight = 2436;

    private readonly List<Canvas> _canvases = [];
    private readonly List<ViewCamera> _cameras = [];
    private readonly List<Canvas> _sorted = [];
    private GameHost _host = null!;
    private QuadBatch _batch = null!;
    private Brush _brush = null!;
    private ViewCamera? _screenCamera;
    private int _sequence;

    public FontChain Fonts { get; } = FontChain.Shipped();
    public QuadBatch Batch => _batch;

    /// <summary>Without a window, as large as the design at a small scale.</summary>
    public Vector2 ScreenSize => _host.Window?.Size ?? HeadlessSize;
    public Vector2 HeadlessSize { get; set; } = new(450, 974.4f);

    /// <summary>
    /// The language is read from right to left: all that fills the screen is seen as in a mirror, and texts and pictures are turned back.
    /// </summary>
    public bool ReadsFromRight { get; set; }

    /// <summary>The screen's size in canvas units.</summary>
    public Vector2 ScreenUnits
    {
        get
        {
            var screen = ScreenSize;
            var aspect = screen.X / screen.Y;
            return aspect < DesignWidth / DesignHeight
                ? new Vector2(DesignWidth, DesignWidth / aspect)
                : new Vector2(DesignHeight * aspect, DesignHeight);
        }
    }

    /// <summary>Pixels of one canvas unit.</summary>
    public float Scale => ScreenSize.Y / ScreenUnits.Y;

    /// <summary>Sees the canvases that have no camera of their own.</summary>
    public ViewCamera ScreenCamera
    {
        get
        {
            if (!_screenCamera.Alive())
            {
                _screenCamera = new ViewCamera { Depth = int.MaxValue };
                new SceneObject("Screen camera") { SurvivesLoads = true }.Add(_screenCamera);
                _host.World.Add(_screenCamera.SceneObject);
            }
            return _screenCamera;
        }
    }

    public void Attach(GameHost host)
    {
        _host = host;
        _batch = new QuadBatch(host.Window != null);
        var atlas = host.Part<SpriteAtlas>();
        atlas.SetScale(Scale);
        _brush = new Brush(_batch, atlas);
        atlas.BeforeForgetting = _batch.Flush;
        // This runs on the window's thread, which must not ask the host for parts: another thread may be creating one and waiting for the window.
        host.WindowOpened += () =>
        {
            _batch.Prepare();
            _ = atlas.Texture;
        };
        host.On(FramePhase.AfterFrame, LayOut);
        host.On(FramePhase.DrawCanvases, Draw);
    }

    public void Dispose()
    {
        _batch.Dispose();
        Fonts.Dispose();
    }

    internal int Add(Canvas canvas)
    {
        _canvases.Add(canvas);
        // Views on it may ask for places before the first layout.
        if (canvas.FillsScreen && canvas.Root == canvas)
            canvas.FitTo(CameraOf(canvas), ScreenUnits);
        return ++_sequence;
    }

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);
    internal void Add(ViewCamera camera) => _cameras.Add(camera);
    internal void Remove(ViewCamera camera) => _cameras.Remove(camera);

    /// <summary>Back to front.</summary>
    internal List<Canvas> SortedCanvases()
    {
        _sorted.Clear();
        foreach (var canvas in _canvases)
        {
            if (canvas.IsOwnGroup)
                _sorted.Add(canvas);
        }
        _sorted.Sort(static (a, b) =>
            a.LayerIndex != b.LayerIndex ? a.LayerIndex.CompareTo(b.LayerIndex)
            : a.Order != b.Order ? a.Order.CompareTo(b.Order)
            : a.Sequence.CompareTo(b.Sequence));
        return _sorted;
    }

    internal ViewCamera CameraOf(Canvas canvas) => canvas.Root.Camera is { } camera && camera.Alive() ? camera : ScreenCamera;

    private void LayOut()
    {
        var units = ScreenUnits;
        _host.Part<SpriteAtlas>().SetScale(Scale);
        for (var i = 0; i < _canvases.Count; i++)
        {
            var canvas = _canvases[i];
            if (canvas.Root != canvas)
                continue;
            if (canvas.FillsScreen)
                canvas.FitTo(CameraOf(canvas), units);
            LayoutPass.Run(canvas.SceneObject);
        }
    }
}
