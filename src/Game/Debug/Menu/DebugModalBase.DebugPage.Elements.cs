/*
 * Holds the kinds of control that a page can list, each keeping its state apart from the widget
 * that shows it. TemplateType tells the element area which widget to take and which Setup method
 * to call, and that method writes caption and handlers to the widget. Since a widget passes from
 * one element to another, a Setup method must replace what the previous element left there.
 * Toggle, enum and slider values live in the element, so they outlast a rebuild.
 */
using Brightoak.UI;

public abstract partial class DebugModalBase<TPage>
{
    public sealed partial class DebugPage
    {
        /// <summary>Describes one control. It binds the pooled widget that it is given for each display.</summary>
        public class DebugElement(string title) : DebugFilterable
        {
            public bool ShowInSearch { get; private set; } = true;
            /// <summary>
            /// Made on first use and then kept. "Add\nGold" gives "add" and "gold", in lower case
            /// because the query is lowered too. Title is fixed at construction, so a caption that
            /// changes later doesn't change what the search compares.
            /// </summary>
            public string[] TitleSearchStrings => field ??= Title.ToLowerInvariant().Replace('\n', ' ').Split(' ');
            public virtual TemplateType TemplateType => TemplateType.Invalid;

            private protected string Title => title;

            public DebugElement SetSearchable(bool canSearch)
            {
                ShowInSearch = canSearch;
                return this;
            }

            public virtual void Reset() => ShowInSearch = true;

            public virtual void SetupButton(ScalingButton button) => SetupStyling(button.Object);

            public virtual void SetupButtonCheck(ScalingButton button) => SetupStyling(button.Object);

            public virtual void SetupSlider(DebugSliderRow slider) => SetupStyling(slider.Object);

            public virtual void SetupTitle(Label label) => SetupStyling(label.Object);

            protected virtual void SetupStyling(SceneObject widget) { }
        }

        public sealed class DebugTitle : DebugElement
        {
            public DebugTitle(string title)
                : base(title) => SetSearchable(false);

            public override TemplateType TemplateType => TemplateType.Title;

            public override void SetupTitle(Label label) => label.Text = Title;
        }

        public class DebugButton(string title, Action? onClick) : DebugElement(title)
        {
            public static readonly Color DefaultColor = new Color32(114, 224, 52);

            private Color _color = DefaultColor;

            public override TemplateType TemplateType => TemplateType.NormalButton;

            public DebugButton SetColor(Color color)
            {
                _color = color;
                return this;
            }

            public override void SetupButton(ScalingButton button)
            {
                // The base call reaches the overridden SetupStyling, which repaints the widget;
                // without it a reused button would keep the colour of its last element.
                base.SetupButton(button);
                SetCaption(button, Title);
                // A reused button still carries the handler of the element it showed before, which
                // would run as well on a click.
                button.OnClick.Clear();
                if (onClick is not null)
                    button.OnClick.Add(onClick);
            }

            protected override void SetupStyling(SceneObject widget) => widget.Get<ScalingButton>()!.SetColor(_color);
        }

        public sealed class DebugCheckButton(string title, bool current, Action<bool> onClick) : DebugElement(title)
        {
            private bool _current = current;

            public override TemplateType TemplateType => TemplateType.CheckBox;

            public override void SetupButtonCheck(ScalingButton button)
            {
                button.Interactable = true;
                SetCaption(button, Title);
                button.OnClick.Clear();
                button.OnClick.Add(() =>
                {
                    // The state is flipped before the callback runs, so onClick receives the new
                    // value.
                    _current = !_current;
                    button.SetToggle(_current);
                    onClick(_current);
                });
                button.SetToggle(_current);
            }
        }

        /// <summary>Steps to the next value that isn't hidden with each click. If all are hidden, it keeps its value.</summary>
        public sealed class DebugEnumButton<T>(Func<T, string> titleFunc, T enumVal, Action<T> onChange, T[] hide)
            : DebugButton(titleFunc(enumVal), null)
            where T : struct, Enum
        {
            private T _enumVal = enumVal;

            public override void SetupButton(ScalingButton button)
            {
                // This must come first: it clears the old handlers and adds none, because the base
                // class was given a null action. The caption it sets is the one for the initial
                // value, so the next line replaces it.
                base.SetupButton(button);
                SetCaption(button, titleFunc(_enumVal));
                button.OnClick.Add(() =>
                {
                    var values = Enum.GetValues<T>();
                    var next = Array.IndexOf(values, _enumVal) + 1;
                    // The search starts after the current value and wraps round. With A, B, C, the
                    // current value B and C hidden, next is 2, the order is C, A, B, and A is
                    // chosen. A value that isn't in the list has index -1, so the search starts at
                    // the first.
                    _enumVal = values[next..].Concat(values[..next]).FirstOrDefault(value => !hide.Contains(value), _enumVal);
                    onChange(_enumVal);
                    SetCaption(button, titleFunc(_enumVal));
                });
            }
        }

        /// <summary>Reports its value on every change, or only when the pointer is released.</summary>
        public sealed class DebugSlider(
            Func<float, string> titleFunc,
            float minValue,
            float maxValue,
            float startValue,
            Action<float> onChange,
            bool onContinuousChange
        ) : DebugElement(titleFunc(minValue))
        {
            /// <summary>
            /// The widget bound last. It may have passed to another slider since, so check Owner
            /// before writing to it.
            /// </summary>
            private DebugSliderRow? _sliderRef;
            private float _value = startValue;

            public override TemplateType TemplateType => TemplateType.Slider;

            public float Value
            {
                get => _value;
                set
                {
                    // With a range of 0 to 10, setting 12 stores 10. The setter itself doesn't
                    // call onChange.
                    _value = Math.Clamp(value, minValue, maxValue);
                    // The pooled widget may show another slider by now.
                    if (_sliderRef?.Owner == this)
                        _sliderRef.Slider.Value = _value;
                }
            }

            public override void Reset() => _sliderRef = null;

            public override void SetupSlider(DebugSliderRow slider)
            {
                _sliderRef = slider;
                // Shows the current value, whereas the title that the search compares was made
                // from minValue.
                slider.Caption.Text = titleFunc(_value);
                slider.Bind(
                    this,
                    minValue,
                    maxValue,
                    _value,
                    value =>
                    {
                        // In continuous mode onChange runs here and Bind gets null as its last
                        // argument; otherwise Bind gets onChange itself. The caption and _value
                        // follow each change in both modes. A continuous callback that reads Value
                        // still sees the previous one, because _value is stored last.
                        if (onContinuousChange)
                            onChange(value);
                        slider.Caption.Text = titleFunc(value);
                        _value = value;
                    },
                    onContinuousChange ? null : onChange
                );
            }
        }
    }
}
