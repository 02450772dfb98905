using System.Text;

namespace Velmor.Analytics;

public static class EventTools
{
    /// <summary>Keeps the places of a stack trace only: for each path with backslashes its file name and line, and a "|".</summary>
    public static string ParseException(string text)
    {
        var places = new StringBuilder();
        var start = -1;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '\\')
            {
                start = i + 1;
            }
            else if (text[i] == ':' && start >= 0)
            {
                var end = Math.Min(i + 5, text.Length - 1);
                places.Append(text, start, end - start + 1).Append('|');
                start = -1;
                i = end;
            }
        }
        return places.ToString();
    }
}
