namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Keeps what has happened on one track since a view last showed it.</summary>
public interface IGenericProgressController
{
    /// <summary>Returns null when there is nothing to show.</summary>
    GenericProgressViewData? GetViewData(bool firstAppearance, bool showFtue, bool isEnded);
    void Deinitialize();
}

/// <summary>Turns the states of a track into what a view plays.</summary>
public interface IGenericProgressConvertor
{
    GenericProgressViewData? ConvertorProgressDataToViewData(
        List<GenericProgressStateData>? states, bool firstAppearance, bool showFtue, bool isEnded);
}

public sealed class GenericProgressController : IGenericProgressController
{
    private readonly Listeners _signals = new();
    private readonly List<GenericProgressStateData> states = [];
    private readonly string id, viewType;
    private readonly IGenericProgressConvertor convertor;
    private int lastIndexShown = -1;

    public GenericProgressController(string id, string viewType, IGenericProgressConvertor convertor)
    {
        this.id = id;
        this.viewType = viewType;
        this.convertor = convertor;
        _signals.Listen<GenericProgressDataUpdatedSignal>(OnDataUpdated);
        _signals.Listen<GenericProgressShownSignal>(OnProgressShown);
    }

    public GenericProgressViewData? GetViewData(bool firstAppearance, bool showFtue, bool isEnded)
    {
        lastIndexShown = states.Count - 1;
        return convertor.ConvertorProgressDataToViewData(states, firstAppearance, showFtue, isEnded);
    }

    public void Deinitialize()
    {
        states.Clear();
        _signals.End();
    }

    private void OnDataUpdated(GenericProgressStateData? state)
    {
        if (state?.EventId == id)
            states.Add(state);
    }

    /// <summary>The next show begins where this one has ended.</summary>
    private void OnProgressShown(string shownId, string shownViewType)
    {
        if (shownId != id || shownViewType != viewType || lastIndexShown < 1 || lastIndexShown >= states.Count)
            return;
        states.RemoveRange(0, lastIndexShown);
        lastIndexShown = 0;
    }
}
