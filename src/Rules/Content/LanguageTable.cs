using System.Xml;
using System.Xml.Linq;

namespace Velmor.Rules.Content;

/// <summary>The texts of a language: one folder a language, in it one file a theme.</summary>
public static class LanguageTable
{
    public static bool Exists(string contentFolder, string language) =>
        language.Length > 0 && Directory.Exists(FolderOf(contentFolder, language));

    public static IEnumerable<string> Languages(string contentFolder) =>
        Directory.EnumerateDirectories(Path.Combine(contentFolder, "texts")).Select(folder => Path.GetFileName(folder)!).Order(StringComparer.Ordinal);

    /// <summary>Every text of a language with the file it stands in, named as in <c>eng/quests.xml</c>.</summary>
    /// <exception cref="InvalidDataException">A file is broken; the message names it with the line.</exception>
    public static IEnumerable<(string File, string Key, string Text)> Read(string contentFolder, string language) =>
        Directory.EnumerateFiles(FolderOf(contentFolder, language), "*.xml").Order(StringComparer.Ordinal)
            .SelectMany(path => Parse(path).Elements()
                .Select(text => ($"{language}/{Path.GetFileName(path)}", text.Name.LocalName, text.Value)));

    private static XElement Parse(string path)
    {
        try
        {
            // Given the path, it would take that for an address, and a %20 in it for a blank.
            using var file = File.OpenRead(path);
            return XDocument.Load(file, LoadOptions.PreserveWhitespace).Root!;
        }
        catch (Exception error) when (error is XmlException or IOException)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }

    private static string FolderOf(string contentFolder, string language) => Path.Combine(contentFolder, "texts", language);
}
