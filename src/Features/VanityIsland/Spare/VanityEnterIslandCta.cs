namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Leads to the island from wherever it stands.</summary>
public sealed class VanityEnterIslandCta : Component
{
    private IVanityIslandActiveEvent _vanityIslandActiveEvent = null!;

    [Inject]
    public void Construct(IVanityIslandActiveEvent vanityIslandActiveEvent) => _vanityIslandActiveEvent = vanityIslandActiveEvent;

    public void GoToIsland()
    {
        if (_vanityIslandActiveEvent.IsActive)
            _vanityIslandActiveEvent.GoToIsland("vanity_cta_clicked");
    }
}

/// <summary>Would show and hide the island's store.</summary>
public sealed class VanityIslandStoreSetVisibleSignal : Signal;
