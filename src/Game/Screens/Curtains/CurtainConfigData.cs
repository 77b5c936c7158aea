/*
 * Holds the curtain's settings, read from JSON. An instance starts with the model that ships in
 * the content, and InitializeConfig replaces it with the configuration's text. It reaches the
 * instance through Instance, so the shipped model must be readable even then.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Modules.UI.Curtain.Scripts;

/// <summary>Which curtain covers the switch between lobby and level, and how it looks.</summary>
public sealed class CurtainConfigDataModel
{
    public int curtainType, centerImageType, movingBackgroundType;
    public bool isBackGroundMovementOn, isOutroMovement;
}

public sealed class CurtainConfigData
{
    private const string InitialModel = "InitialModels/CurtainConfigDataModel";

    private static readonly PerRun<CurtainConfigData> Current = new(static () => new CurtainConfigData());

    public static CurtainConfigData Instance => Current.Value;
    /// <summary>
    /// Replaced as a whole, never merged: a number that the new text lacks becomes 0, and a switch
    /// becomes false. If Read throws, the earlier model stays.
    /// </summary>
    public CurtainConfigDataModel model { get; private set; } = Read(GetInitialModel());

    public static string GetInitialModel() =>
        GameHost.Current.Part<ContentResources>().Load<string>(InitialModel) ?? throw new FileNotFoundException($"the content lacks {InitialModel}.txt");

    /// <summary>Takes the text that the configuration has for the curtain.</summary>
    public static void InitializeConfig(string text) => Instance.model = Read(text);

    /// <summary>
    /// Json.NET returns null for the JSON literal null, and the exception keeps that out of model.
    /// </summary>
    private static CurtainConfigDataModel Read(string text) =>
        JsonConvert.DeserializeObject<CurtainConfigDataModel>(text) ?? throw new JsonSerializationException("the curtain's configuration is empty");
}
