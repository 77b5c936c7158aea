using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Features.Picnic;

public sealed class PicnicIcon : EventIcon
{
    public const string Address = "PicnicIcon";

    [Template(Address)]
    public PicnicIcon() : base("apple", "Picnic", Pieces.Orange) { }

    protected override string ToDo => IsNew ? "Join" : "";
}
