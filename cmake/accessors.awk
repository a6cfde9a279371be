# Moves what a generated header defines of its messages' functions into the source beside it: users needn't compile them.
/^class .* final/ { class = $2 }
class && /^  [A-Za-z].*\(.*( \{| noexcept)$/ && last !~ /template/ {
  isMember = 1
  declaration = $0
  sub(/ \{$/, "", declaration)
  header[++headerCount] = declaration ";"
  gsub(/^  |inline |static | final| = nullptr/, "")
  if (!sub(/^friend /, "")) sub(/[A-Za-z_0-9=]+\(/, class "::&")
  $0 = "[[gnu::used]] " $0  # some are declared inline
}
/^inline/ && last !~ /^template/ { isFunction = 1 }
{ last = $0 }
isMember || isFunction { sub(/^inline /, ""); moved[++movedCount] = $0 }
!isMember && !isFunction { header[++headerCount] = $0 }
/^  }/ { isMember = 0 }
/^}/ { class = ""; isFunction = 0 }
END {
  for (i = 1; i <= headerCount; i++) print header[i] >FILENAME
  source = FILENAME
  sub(/h$/, "cc", source)
  while ((getline line <source) > 0) lines[++count] = line
  close(source)
  for (i = 1; i <= count; i++) {
    if (lines[i] ~ /insertion_point\(namespace_scope\)/) for (k = 1; k <= movedCount; k++) print moved[k] >source
    print lines[i] >source
  }
}
