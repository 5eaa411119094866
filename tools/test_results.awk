# Reads the log that CTest keeps of all test programs. Writes the output of failed tests to standard error, then
# "PASSED FAILED" to standard output. A test that took its program down has failed; so has a program that ends badly
# after its tests, for example with a leak.

function Failure()
{
    failed++
    hasFailure = 1
    printf "%s", text > "/dev/stderr"
}

/^Output:$/ { text = ""; isRunning = hasFailure = 0 }
/^\[ RUN      \]/ { text = ""; isRunning = 1 }

{ text = text $0 "\n" }

/\[       OK \].*ms\)$/ { passed++; text = ""; isRunning = 0 }
/\[  SKIPPED \].*ms\)$/ { text = ""; isRunning = 0 }
/\[  FAILED  \].*ms\)$/ { Failure(); text = ""; isRunning = 0 }
/^<end of output>$/ && isRunning { Failure() }
/^Test Failed\.$/ && !hasFailure { Failure() }

END { print passed + 0, failed + 0 }
