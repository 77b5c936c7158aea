using Quillfen.Nelvora.Common.Common.Service;

namespace Nelvora.Game.Analytics;

public interface IAppsFlyerAttributionProvider
{
    /// <summary>Nothing while it isn't known, or isn't for the backend.</summary>
    AppsFlyerAttributionData? GetAttributionData();
}
