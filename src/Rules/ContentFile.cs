using System.Text.Json;

namespace Velmor.Rules;

/// <summary>One file of the authored game.</summary>
public static class ContentFile
{
    /// <exception cref="InvalidDataException">The file is missing or broken; the message names it with the line.</exception>
    public static T Read<T>(string path, Func<string, T> parse)
    {
        try
        {
            return parse(File.ReadAllText(path));
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}({error.LineNumber + 1}): {error.Message}", error);
        }
        catch (IOException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }
}
