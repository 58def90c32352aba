using System.Globalization;
using System.Reflection;

namespace Quorvel.Pinegrove;

/// <summary>Lists the <see cref="DebugOptions"/> by category. It is built anew for each opening, so it shows what holds now.</summary>
public sealed class DebugOptionsPanel : Behaviour
{
    private const float Width = 985;
    private const float RowHeight = 98;
    private const float Gap = 26;

    public static void Open() => Templates.Load("DebugOptionsPanel")!.Instantiate();

    public override void Build()
    {
        var sheet = SceneObject.Add<DebugSheet>(static sheet => sheet.title = "Debug options");
        var list = Lists.Column(sheet.Body, spacing: 16).Content!.SceneObject;
        var options = typeof(DebugOptions).GetMembers()
            .Select(static member => (member, option: member.GetCustomAttribute<DebugOptionAttribute>()!))
            .Where(static entry => entry.option != null).OrderBy(static entry => entry.option.Line).GroupBy(static entry => entry.option.Category);
        foreach (var category in options)
        {
            Heading(list, category.Key);
            foreach (var (member, _) in category)
            {
                if (member is PropertyInfo property)
                    Field(list, property);
            }
            var buttons = category.Where(static entry => entry.member is MethodInfo).ToArray();
            var row = buttons.Length == 0 ? null : Row(list);
            foreach (var (member, option) in buttons)
                Button(row!, (MethodInfo)member, option, (Width - Gap * (buttons.Length - 1)) / buttons.Length);
        }
        sheet.CloseButton.Clicked += SceneObject.Destroy;
    }

    protected override void OnFrame()
    {
        if (Input.KeyPressed(Key.Escape))
            SceneObject.Destroy();
    }

    /// <summary>"ObjectAmount" is read as "Object Amount".</summary>
    private static string Words(string name) =>
        string.Concat(name.Select((letter, place) => place > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}"));

    private static void Heading(SceneObject list, string category)
    {
        var row = Kit.Box(list, category, new Vector2(Width, 56));
        DebugSheet.Line(row);
        Kit.Text(row, DebugSheet.Heading, category, TextAlign.LowerLeft);
    }

    private static SceneObject Row(SceneObject list)
    {
        var row = Kit.Box(list, "Row", new Vector2(Width, RowHeight));
        row.Add<StackLayout>(static stack => stack.Spacing = Gap);
        return row;
    }

    private static void Field(SceneObject list, PropertyInfo property)
    {
        var row = Kit.Box(list, property.Name, new Vector2(Width, 94));
        Kit.Text(row, DebugSheet.Text with { Size = 34 }, Words(property.Name), TextAlign.Left).Rect.Stretch(left: 6, right: 560);
        var value = Convert.ToString(property.GetValue(DebugOptions.Instance), CultureInfo.InvariantCulture)!;
        if (!property.CanWrite)
        {
            var label = Kit.Text(row, DebugSheet.Text with { Size = 34, Color = DebugSheet.Dim }, value, TextAlign.Left);
            label.Rect.Stretch(left: Width - 520);
            return;
        }
        var field = DebugSheet.Field(row, default);
        field.Rect.Stretch(left: Width - 545);
        field.Text = value;
        field.Changed += text => Set(property, text);
    }

    /// <summary>What is no number yet counts as none.</summary>
    private static void Set(PropertyInfo property, string text) => property.SetValue(DebugOptions.Instance,
        property.PropertyType == typeof(int) ? int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0 : text);

    private static void Button(SceneObject row, MethodInfo method, DebugOptionAttribute option, float width)
    {
        var name = Words(method.Name);
        var button = DebugSheet.Button(row, name, new Vector2(width, RowHeight));
        var run = method.CreateDelegate<Action>(DebugOptions.Instance);
        if (option.IsDangerous)
            AskTwice(button, name, run);
        else
            button.Button.Clicked += run;
    }

    private static void AskTwice(TextButton button, string name, Action run)
    {
        const float patience = 3;
        var asked = double.NegativeInfinity;
        button.Label.Color = DebugSheet.Danger;
        button.Button.Clicked += () =>
        {
            if (Time.UnscaledNow - asked <= patience)
            {
                run();
                return;
            }
            asked = Time.UnscaledNow;
            button.Label.Text = "Tap again";
            Tween.DelayedCall(button.Button.SceneObject, patience, () => button.Label.Text = name).Unscaled();
        };
    }
}
