using System.Globalization;
using Velmor.Engine.Ui;

namespace Velmor.Developer;

/// <summary>Asks for the values of a tool before it runs.</summary>
internal sealed class DeveloperForm : Panel
{
    private DeveloperForm(string title, (string Name, string Value)[] fields, Func<string[], bool> run) : base(title)
    {
        Width = 460;
        TextInput[] inputs = [.. fields.Select(static field => new TextInput(field.Name) { Name = field.Name, Text = field.Value, Grow = 1 })];
        foreach (var (field, input) in fields.Zip(inputs))
            Add(new Row { Gap = 12, Children = { new Label(field.Name, Theme.Heading) { Width = 130 }, input } });
        Confirm = new Button("Run")
        {
            AlignX = Align.Center,
            MinWidth = 150,
            Clicked = () =>
            {
                if (run([.. inputs.Select(static input => input.Text)]))
                    Close();
            },
        };
        Add(Confirm);
        foreach (var input in inputs)
            input.Submitted = _ => Confirm.Click();
    }

    public static void AskText(string title, Action<string[]> run, params (string Name, string Value)[] fields) => new DeveloperForm(title, fields, texts =>
    {
        run(texts);
        return true;
    }).Open();

    /// <summary>Asks again as long as something is no whole number.</summary>
    public static void Ask(string title, Action<int[]> run, params (string Name, int Value)[] fields) =>
        new DeveloperForm(title, [.. fields.Select(static field => (field.Name, field.Value.ToString(CultureInfo.InvariantCulture)))], texts =>
        {
            int[] numbers = new int[texts.Length];
            for (int i = 0; i < texts.Length; i++)
            {
                if (!int.TryParse(texts[i], CultureInfo.InvariantCulture, out numbers[i]))
                    return false;
            }
            run(numbers);
            return true;
        }).Open();
}
