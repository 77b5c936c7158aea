namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Makes the memory of a view, for the kind of track that the backend has named.</summary>
public sealed class GenericProgressControllerFactory(
    string id, GenericProgressConfig? config, IGenericProgressRewardsService rewards, ILogger logger)
{
    public const string LIFE_BASED = "LifeBased", LIFE_BASED_POPUP = "LifeBasedPopup", LIFE_BASED_POPUP_V2 = "LifeBasedPopupV2";

    /// <param name="viewType">"icon" or "popup".</param>
    /// <param name="convertorType">Any other name means a track without lives.</param>
    public IGenericProgressController Create(string viewType, string? convertorType) =>
        new GenericProgressController(id, viewType, ConvertorOf(convertorType));

    private IGenericProgressConvertor ConvertorOf(string? type) => type switch
    {
        LIFE_BASED_POPUP_V2 => new LifeBasedConvertor(id, config, rewards, logger),
        LIFE_BASED => new GenericProgressConvertor<LifeBasedIncreasedConvertor, LifeBasedDecreasedConvertor, LifeBasedUnchangedConvertor>(
            id, config, rewards, logger),
        LIFE_BASED_POPUP =>
            new GenericProgressConvertor<LifeBasedIncreasedPopupConvertor, LifeBasedDecreasedPopupConvertor, LifeBasedUnchangedConvertor>(
                id, config, rewards, logger),
        _ => new GenericProgressConvertor<GenericProgressIncreasedConvertor, GenericProgressDecreasedConvertor, GenericProgressUnchangedConvertor>(
            id, config, rewards, logger),
    };
}
