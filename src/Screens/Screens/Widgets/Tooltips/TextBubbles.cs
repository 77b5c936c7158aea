/*
 * Translates the two bubble signals into one tooltip signal, so that senders need not know the
 * tooltip's address or data.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Quillfen.Nelvora.Tooltip.Runtime;

/// <summary>Whoever asks for a bubble with a text gets a tooltip.</summary>
public sealed class TextBubbles : GameService
{
    public override Task InitializeAsync()
    {
        Listen<DisplayBubbleMessageSignal>(Show);
        // Both signals share one handler, so both kinds of bubble look the same.
        Listen<DisplayDynamicX2BubbleMessageSignal>(Show);
        return Task.CompletedTask;
    }

    private static void Show(BubbleDisplayerInfo bubble)
    {
        // The tooltip needs a rectangle to point at; a target with any other transform is ignored.
        // Only the target and the text are passed on.
        if (bubble.transform.Transform is RectTransform target)
            SignalBus.Get<ShowTooltipSignal>().Invoke(new(new AddressableAsset(GenericTextTooltip.Address), new GenericTextTooltipData(target, "", bubble.text)));
    }
}

[RootInstaller]
public sealed class TextBubblesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<TextBubbles>().As<IService>().Single();
}
