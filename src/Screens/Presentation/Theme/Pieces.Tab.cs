using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float TabBarHeight = 250;

    /// <summary>One place in a <see cref="TabBar"/>.</summary>
    public static TabView Tab(string icon, string text) => new(icon, text);

    /// <summary>The strip along the lower edge, with a tab for each page.</summary>
    public static SceneObject TabBar(params ReadOnlySpan<TabView> tabs)
    {
        var bar = LowerBar(TabBarHeight);
        bar.Name = "tabs";
        bar.Get<Image>()!.RaycastTarget = true;
        for (var i = 0; i < tabs.Length; i++)
            AddTab(bar, tabs[i], i, tabs.Length);
        return bar;
    }

    /// <summary>Adds a tab to a bar. In a wide window, the tabs stay together in the middle.</summary>
    public static void AddTab(SceneObject bar, SceneObject tab, int place, int places)
    {
        bar.Add(tab.At((place - (places - 1) / 2f) * CanvasRenderer.DesignWidth / places, 0));
        TabView.Align([.. bar.GetAllInChildren<TabView>(includeInactive: true)]);
    }
}

/// <summary>A place in the strip of pages; the selected one stands out of it.</summary>
public sealed class TabView : Component
{
    private const float Width = 225, PlateHeight = 278, Rise = 20, NameRise = 8, Growth = 1.14f, Seconds = 0.22f, WordsWidth = 206;

    /// <summary>Its plate has a rim.</summary>
    private const float SelectedWordsWidth = Width - 34;

    private const float Paleness = 0.6f;

    /// <summary>On the pale plate a name needs a rim.</summary>
    private static readonly TextStyle Plain = Pieces.Words.At(41),
        Selected = Pieces.Words.At(50) with { Outline = Pieces.Here.Rim, OutlineWidth = 3.5f };

    private readonly SceneObject _plate, _content;
    private readonly Image _picture;
    private readonly LocalizedText _name;
    private LocalizedText? _notice;
    private SceneObject? _news;
    private Text[] _names = [];

    public TabView(string icon, string text)
    {
        _plate = Pieces.Group(Width, PlateHeight).At(0, (PlateHeight - Pieces.TabBarHeight) / 2);
        _plate.Add(new Image { Sprite = Surfaces.Raised(Pieces.Here, PlateHeight, 44, 20), Mode = ImageMode.Sliced });
        _content = Pieces.Group(Width, 200, (_picture = Pieces.Icon(icon, 124)).At(0, 40));
        // The name grows through its font size: scaled like the picture, its letters would be blurred.
        _name = Pieces.Label(text, Plain, WordsWidth);
        _name.SceneObject.Get<Text>()!.Style = Plain;
        Pieces.Group(Width, Pieces.TabBarHeight, _plate.Off(), _content.At(0, 0), _name.At(0, -54)).With(this);
        SceneObject.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
    }

    /// <summary>Their names are as large as the longest allows; only the selected one's is larger.</summary>
    internal static void Align(TabView[] tabs)
    {
        Text[] names = [.. tabs.Select(static tab => tab._name.SceneObject.Get<Text>()!)];
        foreach (var (tab, name) in tabs.Zip(names))
        {
            tab._names = names;
            name.Peers = tab.IsSelected ? [] : names;
        }
    }

    /// <summary>Says in a badge that something waits there; an empty text takes it away.</summary>
    public TabView Notice(string text)
    {
        if (_notice == null)
            _content.Add(_notice = Pieces.Badge(text).At(56, 78));
        _notice.Whole.Active = text.Length > 0;
        _notice.SetNonLocalizedText(text);
        return this;
    }

    /// <summary>Marks that something on the page is new. There is no number.</summary>
    public TabView News(bool isThere)
    {
        if (_news == null)
            _content.Add(_news = Pieces.NewsTag().Whole.At(54, 104));
        _news.Active = isThere;
        return this;
    }

    /// <summary>Pales while the page isn't unlocked yet. The page itself says when it will be.</summary>
    public TabView Locked(bool isLocked)
    {
        _picture.IsGrey = isLocked;
        _picture.Tint = Color.White.Fade(isLocked ? Paleness : 1);
        return this;
    }

    public bool IsSelected
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _plate.Active = value;
            var name = _name.SceneObject.Get<Text>()!;
            (name.Style, name.Peers) = value ? (Selected, []) : (Plain, _names);
            Placing.RectOf(_name).SizeDelta = Placing.RectOf(_name).SizeDelta with { X = value ? SelectedWordsWidth : WordsWidth };
            PartMotion.Of(_content).Offset(new Vector2(0, value ? Rise : 0), Seconds).Ease(value ? Ease.OutBack : Ease.OutQuad);
            PartMotion.Of(_name).Offset(new Vector2(0, value ? NameRise : 0), Seconds).Ease(Ease.OutQuad);
            PartMotion.Of(_content).Scale(value ? Growth : 1, Seconds).Ease(value ? Ease.OutBack : Ease.OutQuad);
            if (!value)
                return;
            PartMotion.Of(_plate).Offset(Vector2.Zero, Seconds).From(new Vector2(0, -Pieces.TabBarHeight / 2)).Ease(Ease.OutBack);
            SceneObject.SiblingIndex = int.MaxValue;
        }
    }
}
