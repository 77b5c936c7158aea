/*
 * Builds the game's own purchase promotions for boosters and preboosters from JSON templates.
 * CreatePromotionsResponse reads the template once, and Create fills it in for each kind, parses
 * it and overwrites its price and amount. PatchDataForFallback works on an existing response
 * instead and points matching promotions at local popups. The two concrete adapters supply the
 * template, the placeholder and the kinds.
 */
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.Liveops.Migration;

/// <summary>One promotion for each kind of booster, made of one template.</summary>
/// <param name="template">Below content/promotions.</param>
/// <param name="placeholder">Stands in the template for the kind's name.</param>
public abstract class KindPromotionDataAdapter<TKind>(
    IConfigDefaultsService configDefaultsService, ILogger logger, string template, string placeholder)
    : BasePromotionDataAdapter
    where TKind : struct, Enum
{
    private const int DefaultPrice = 900;

    /// <summary>The template uses the original names, and the older format for rewards.</summary>
    private readonly JsonSerializerSettings _jsonSettings = new()
    {
        ContractResolver =
            new PlainContracts { NamingStrategy = new CamelCaseNamingStrategy { OverrideSpecifiedNames = true, ProcessDictionaryKeys = false } },
        Converters = { new PromotionOfferRewardsJsonConverter() },
    };

    protected abstract IEnumerable<TKind> Kinds { get; }

    public override List<PromotionResponse> CreatePromotionsResponse()
    {
        // The file is read outside the try block, so an unreadable template fails the whole call,
        // while a kind that can't be built is only logged and left out.
        var text = File.ReadAllText(Path.Combine(GameHost.Current.Part<GameFolders>().Content, "promotions", template));
        var promotions = new List<PromotionResponse>();
        foreach (var kind in Kinds)
        {
            try
            {
                promotions.Add(Create(text, kind));
            }
            catch (Exception error) when (error is JsonException or InvalidOperationException or ArgumentException or NullReferenceException)
            {
                logger.Error($"The game's own promotion for {kind} can't be made: {error.Message}", "promotions");
            }
        }
        return promotions;
    }

    /// <summary>
    /// A promotion with the trigger CompassButton gets the local path
    /// PromotionFallbacks/CompassPurchasePopup. If triggers of several kinds match, the last kind
    /// in Kinds wins. A null promotion list counts as empty.
    /// </summary>
    public override void PatchDataForFallback(PromotionsResponse response)
    {
        foreach (var promotion in response.Promotions ?? [])
            foreach (var kind in Kinds)
                if (promotion.Data.DisplayTriggers.Exists(trigger => trigger.Trigger == $"{kind}Button"))
                    promotion.Data.Theme = promotion.Data.Theme! with { localPath = $"PromotionFallbacks/{kind}PurchasePopup" };
    }

    protected virtual int AmountOf(string kind) => 1;

    /// <summary>
    /// For Compass with the placeholder BOOSTER_KIND, {BOOSTER_KIND_LOWERCASE} becomes compass and
    /// {BOOSTER_KIND_UPPERCASE} becomes Compass, the enum name as declared. The number's pattern
    /// includes its quotation marks, so a quoted placeholder in the template turns into a bare JSON
    /// number.
    /// </summary>
    private PromotionResponse Create(string text, TKind kind)
    {
        var (name, lower) = ($"{kind}", $"{kind}".ToLowerInvariant());
        var filled = text.Replace($"{{{placeholder}_LOWERCASE}}", lower)
            .Replace($"{{{placeholder}_UPPERCASE}}", name)
            .Replace($"\"{{{placeholder}_NUMBER}}\"", $"{Convert.ToInt32(kind)}");
        // Json.NET returns null for empty text. The exception thrown then is a JsonException, so
        // the loop in CreatePromotionsResponse logs it and goes on with the next kind.
        var promotion = JsonConvert.DeserializeObject<PromotionResponse>(filled, _jsonSettings)
            ?? throw new JsonSerializationException("nothing stands in the template");
        // The lowercase name is part of the config keys: Compass reads compass_default_price, with
        // 900 as the default.
        return OverwritePriceAndAmount(promotion, configDefaultsService.GetClientDefault($"{lower}_default_price", DefaultPrice), AmountOf(lower));
    }
}

public sealed class BoosterPromotionDataAdapter(IConfigDefaultsService configDefaultsService, ILogger logger)
    : KindPromotionDataAdapter<BoosterType>(configDefaultsService, logger, "booster.json", "BOOSTER_KIND")
{
    /// <summary>
    /// The base class's constructor parameter can't be reached from here, so AmountOf needs its own
    /// reference.
    /// </summary>
    private readonly IConfigDefaultsService _configDefaultsService = configDefaultsService;

    protected override IEnumerable<BoosterType> Kinds => [BoosterType.Compass, BoosterType.TimeFreeze, BoosterType.SizeIncrease, BoosterType.Magnet];
    protected override int AmountOf(string kind) => _configDefaultsService.GetClientDefault($"{kind}-default-reward-amount", 1);
}

public sealed class PreboosterPromotionDataAdapter(IConfigDefaultsService configDefaultsService, ILogger logger)
    : KindPromotionDataAdapter<PreBoosterKind>(configDefaultsService, logger, "preBooster.json", "PRE_BOOSTER_KIND")
{
    protected override IEnumerable<PreBoosterKind> Kinds => [PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.XpExtra];
}
