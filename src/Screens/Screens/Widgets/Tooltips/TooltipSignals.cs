/*
 * Carries the requests to open and close tooltips to TooltipService; unless ShouldCloseOthers is
 * set to false, a new tooltip replaces the open one.
 */
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Tooltip.Runtime.Signals;

public sealed record ShowTooltipSignalPayload(
    IAsset Asset, ITooltipData TooltipData, TooltipAnalyticData TooltipAnalyticData = default,
    CancellationToken Token = default, bool ShouldCloseOthers = true);

public sealed class ShowTooltipSignal : Signal<ShowTooltipSignalPayload>;

public sealed class CloseTooltipSignal : Signal;
