/*
 * Checks which server answers IsRefusal counts as a refusal: null, plain error texts in either
 * case and an error object do, empty answers and ordinary records do not.
 */
using Velmor.Net;

namespace Velmor.Game.Tests.Net;

public sealed class ServerAnswersTests
{
    /// <summary>
    /// The username Mirror shares its ending with "error", so matching loosely on letters would
    /// misjudge that record.
    /// </summary>
    [Theory]
    [InlineData(null, true)]
    [InlineData("error", true)]
    [InlineData("Error: not yours", true)]
    [InlineData("""{"error":{"message":"no"}}""", true)]
    [InlineData("", false)]
    [InlineData("{}", false)]
    [InlineData("""{"id":7,"username":"Mirror"}""", false)]
    public void A_refusal_is_told_from_a_record_with_error_words(string? answer, bool isRefusal) => Assert.Equal(isRefusal, answer.IsRefusal());
}
