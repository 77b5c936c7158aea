/*
 * Writes a remaining time into a localized text whenever the bound property changes. BindTimer may
 * come before or after the component is enabled: the property is remembered, but followed only
 * while enabled. OnWake must have created the formatter before UpdateText runs.
 */
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Shows the time that is left, and follows it.</summary>
public class TimerView(LocalizedText text, TimeFormatterKind timeFormatter = TimeFormatterKind.CountdownFormatter) : Component
{
    public const string DefaultTimeFormat = "{0}";

    /// <summary>
    /// One array serves all updates, so its content is overwritten each time.
    /// </summary>
    private readonly object[] _textDynamicParams = new object[1];
    /// <summary>
    /// Used unless Receive injects another factory; only a factory received before OnWake has an
    /// effect.
    /// </summary>
    private TimeFormatterFactoryBase _formatters = new TimeFormatterFactory();
    private IFormatter<double> _formatter = null!;
    private BindableProperty<TimeSpan>? _secondsLeftProperty;
    private string _timerKey = "";
    private bool _active;

    protected LocalizedText Text => text;

    /// <summary>Raised on every update without time left, not only the first one.</summary>
    public event Action? OnTimerFinished;

    [Inject]
    public void Receive(TimeFormatterFactoryBase formatters) => _formatters = formatters;

    public void BindTimer(BindableProperty<TimeSpan>? secondsLeft)
    {
        // Leaves the previous property first, so that rebinding, even to the same one, never
        // subscribes twice.
        UnBindTimer();
        _secondsLeftProperty = secondsLeft;
        if (secondsLeft == null || !_active)
            return;
        secondsLeft.ValueChanged += UpdateText;
        // ValueChanged reports only later changes, so the present value is shown at once.
        UpdateText(secondsLeft.Value);
    }

    /// <summary>
    /// Keeps the property, which lets OnEnable bind it again after a pause; BindTimer(null) forgets
    /// it.
    /// </summary>
    public void UnBindTimer()
    {
        if (_secondsLeftProperty != null)
            _secondsLeftProperty.ValueChanged -= UpdateText;
    }

    public void UpdateTimerText(float secondsLeft) => UpdateText(TimeSpan.FromSeconds(secondsLeft));

    public virtual void UpdateText(TimeSpan value)
    {
        if (value.TotalSeconds <= 0)
            OnTimerFinished?.Invoke();
        _textDynamicParams[0] = _formatter.Format(value.TotalSeconds);
        text.SetLocalization(_timerKey, DefaultTimeFormat, _textDynamicParams);
    }

    protected override void OnWake()
    {
        _formatter = _formatters.Create(timeFormatter);
        _timerKey = text.LocalizedKey;
    }

    protected override void OnEnable()
    {
        _active = true;
        BindTimer(_secondsLeftProperty);
    }

    protected override void OnDisable()
    {
        _active = false;
        UnBindTimer();
    }
}
