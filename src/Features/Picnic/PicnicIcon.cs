/*
 * Passes "apple" and "Picnic" to the shared event icon, under its own template address.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;

namespace Nelvora.Features.Picnic;

public sealed class PicnicIcon : EventIcon
{
    public const string Address = "PicnicIcon";

    [Template(Address)]
    public PicnicIcon() : base("apple", "Picnic") { }
}
