/*
 * Lists all samples in rows and reports a tapped one together with the scroll position. The caller
 * keeps that position and passes it to the next GalleryList, so the list comes back where it was
 * left.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>The names of all samples.</summary>
internal sealed class GalleryList : Component
{
    private readonly RecyclingList<Sample> _list;
    private readonly float _scroll;

    public GalleryList(float scroll, Action<Sample, float> open)
    {
        _scroll = scroll;
        // The rows' action reads _list only when a row is tapped, and by then the field is set.
        Screen(
            DaySky(),
            Panel(PopupWidth, 2180,
                _list = List(922, 2010, 112, () => new SampleRow(sample => open(sample, _list!.Scroll))).Top(130),
                Ribbon("Gallery", PopupWidth - 40).Top(-76)).At(0, -40))
            .With(this);
    }

    protected override void OnStart()
    {
        _list.SetItems([.. Samples.All]);
        // Set after the items, since an empty list has nothing to scroll through.
        _list.Scroll = _scroll;
    }
}

internal sealed class SampleRow : Component, IRow<Sample>
{
    private readonly LocalizedText _name;
    private Sample? _sample;

    /// <summary>
    /// Rows are reused for other samples, so the tap reads the field at that moment. SetData must
    /// have run before.
    /// </summary>
    public SampleRow(Action<Sample> open) =>
        Pressable(Card(Cream, 922, 102, _name = Label("", Ink, 800, align: -1).Left(44), Icon("next", 56).Right(30)), "sample", () => open(_sample!))
            .SceneObject.With(this);

    public void SetData(Sample sample)
    {
        _sample = sample;
        _name.SetNonLocalizedText(sample.Name);
    }
}
