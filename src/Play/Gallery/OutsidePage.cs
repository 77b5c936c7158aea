/*
 * Shows the kept calls in a scrolling list inside a popup. Show reads them once when the page is
 * built, and each CallRow writes one call as two lines: time, service and name above, values
 * below.
 */
using System.Globalization;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>
/// Lists the calls that the game would have sent to other companies' services. Started with a player's data folder, it shows that player's last ones.
/// </summary>
public static class OutsidePage
{
    private const float Width = 930;
    private const int Longest = 42;

    [Sample("outsideCalls")]
    public static SceneObject Show()
    {
        var calls = OutsideServices.Kept();
        var list = List<OutsideCall>(Width, 1650, 130, static () => new CallRow());
        // With nothing kept, a made-up call fills the list, so the page still shows what a row
        // looks like.
        list.SetItems(calls.Length > 0 ? [.. calls] : [new(DateTime.UnixEpoch, "Nothing is kept yet", "an example", "{\"level\":10}")]);
        return Screen(DaySky(), Popup("Outside", 1900, close: null, list.Top(150)).At(0, 0));
    }

    private sealed class CallRow : Component, IRow<OutsideCall>
    {
        private readonly LocalizedText _what = Label("", SmallInk, 820, -1), _values = Label("", SmallInk, 820, -1);

        /// <summary>
        /// The labels already exist here, since field initializers run before the constructor's
        /// body. The row then attaches itself to the group it has built.
        /// </summary>
        public CallRow() => Group(Width, 120, Card(Sky, Width, 120, _what.Left(40).Top(14), _values.Left(40).Top(62))).With(this);

        public void SetData(OutsideCall item)
        {
            _what.SetNonLocalizedText($"{item.Time.ToString("HH:mm:ss", CultureInfo.InvariantCulture)}  {item.Service}: {item.What}");
            // Cut before escaping, so that the cut can't split an escape sequence. 42 characters
            // stay whole, and 43 become 42 and an ellipsis.
            _values.SetNonLocalizedText(Markup.Escape(item.Values.Length > Longest ? item.Values[..Longest] + "…" : item.Values));
        }
    }
}
