using System.Globalization;

namespace Velmor.Engine.Ui;

public static class Amounts
{
    private static readonly NumberFormatInfo s_grouped = new() { NumberGroupSeparator = "\u00A0", NumberDecimalDigits = 0 };

    /// <summary>Between a figure and its tenths; the language decides.</summary>
    public static string DecimalPoint { get; set; } = ".";

    /// <summary>2.5: with a tenth, if there is one.</summary>
    public static string Written(this float figure) => figure.ToString("0.#", CultureInfo.InvariantCulture).Replace(".", DecimalPoint);

    /// <summary>62.0 or .5: always with a tenth, and without a leading nought.</summary>
    public static string WithTenth(this float figure) => figure.ToString(".0", CultureInfo.InvariantCulture).Replace(".", DecimalPoint);

    /// <summary>12 500: groups of three, which no line break parts.</summary>
    public static string Grouped(this long amount) => amount.ToString("N0", s_grouped);

    public static string Grouped(this int amount) => ((long)amount).Grouped();
}
